using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace MorvellanCore;

public static partial class MorvellanCoreUtil
{
    /// <summary>
    /// Compresses text into the format of every local file: raw DEFLATE of UTF-8 with a byte-order
    /// mark.
    /// </summary>
    public static byte[] ZipStr(string? str) =>
        str is null ? [] : ZipUtf8(Encoding.UTF8.GetBytes(str));

    /// <inheritdoc cref="ZipStr"/>
    public static byte[] ZipUtf8(ReadOnlySpan<byte> text)
    {
        using var packed = new MemoryStream();
        using (var deflate = new DeflateStream(packed, CompressionLevel.Optimal))
        {
            deflate.Write(Encoding.UTF8.Preamble);
            deflate.Write(text);
        }
        return packed.ToArray();
    }

    public static string UnZipStr(byte[]? input)
    {
        if (input is null or [])
            return "";
        using var deflate = new DeflateStream(
            new TruncationGuard(input),
            CompressionMode.Decompress
        );
        using var text = new StreamReader(deflate, Encoding.UTF8);
        return text.ReadToEnd();
    }

    public static string GetRandomString(int length) =>
        RandomNumberGenerator.GetString(
            "abcdefghijklmnopqrstuvwxyz0123456789",
            Math.Max(length, 0)
        );

    /// <summary>
    /// Detects truncated input, which DeflateStream accepts silently. DeflateStream reads past the
    /// end of its source only when the data is truncated.
    /// </summary>
    sealed class TruncationGuard(byte[] bytes) : MemoryStream(bytes, writable: false)
    {
        public override int Read(byte[] buffer, int offset, int count)
        {
            var read = base.Read(buffer, offset, count);
            return read > 0 ? read : throw new InvalidDataException("The packed text breaks off");
        }
    }
}
