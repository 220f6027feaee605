using System.IO.Compression;
using System.Text;

namespace MorvellanCore;

public static partial class MorvellanCoreUtil
{
    /// <summary>
    /// The form of every local file: raw DEFLATE of UTF-8 text with its byte-order mark.
    /// </summary>
    public static byte[] ZipStr(string? str)
    {
        if (str is null)
            return [];
        using var packed = new MemoryStream();
        using (var deflate = new DeflateStream(packed, CompressionLevel.Optimal))
        {
            deflate.Write(Encoding.UTF8.Preamble);
            deflate.Write(Encoding.UTF8.GetBytes(str));
        }
        return packed.ToArray();
    }

    public static string UnZipStr(byte[]? input)
    {
        if (input is null or [])
            return "";
        using var deflate = new DeflateStream(new WholeBody(input), CompressionMode.Decompress);
        using var text = new StreamReader(deflate, Encoding.UTF8);
        return text.ReadToEnd();
    }

    public static string GetRandomString(int length) =>
        new(
            System.Random.Shared.GetItems<char>(
                "abcdefghijklmnopqrstuvwxyz0123456789",
                Math.Max(length, 0)
            )
        );

    /// <summary>
    /// DeflateStream takes a body that breaks off for a whole one. It asks for bytes beyond the end
    /// only then.
    /// </summary>
    sealed class WholeBody(byte[] bytes) : MemoryStream(bytes, writable: false)
    {
        public override int Read(byte[] buffer, int offset, int count)
        {
            var read = base.Read(buffer, offset, count);
            return read > 0 ? read : throw new InvalidDataException("The packed text breaks off");
        }
    }
}
