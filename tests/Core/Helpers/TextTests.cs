/*
 * Tests packing text into raw deflate data and back. ZipStr writes UTF-8 with a byte order mark in
 * front, while UnZipStr also accepts data without one. Empty or null input gives empty output, but
 * damaged input throws.
 */
using System.IO.Compression;
using System.Text;
using static MorvellanCore.MorvellanCoreUtil;

namespace Morvellan.Tests;

public class TextTests
{
    [Theory]
    [InlineData("")]
    [InlineData("abc")]
    [InlineData("등불 🏮\r\n")]
    public void A_packed_text_comes_back(string text) => Assert.Equal(text, UnZipStr(ZipStr(text)));

    [Fact]
    public void Null_and_empty_input_give_empty_output()
    {
        Assert.Empty(ZipStr(null));
        Assert.Equal("", UnZipStr([]));
        Assert.Equal("", UnZipStr(null));
    }

    [Fact]
    public void Packed_text_begins_with_a_byte_order_mark()
    {
        using var deflate = new DeflateStream(
            new MemoryStream(ZipStr("abc")),
            CompressionMode.Decompress
        );
        // One byte more than expected is asked for, so a result of 6 shows that the data ends
        // after the three mark bytes and "abc".
        var inner = new byte[7];
        Assert.Equal(6, deflate.ReadAtLeast(inner, 7, throwOnEndOfStream: false));
        Assert.Equal([0xEF, 0xBB, 0xBF, .. "abc"u8, 0], inner);
    }

    [Fact]
    public void Unpacking_needs_no_byte_order_mark()
    {
        var packed = new MemoryStream();
        // The stream must be disposed before ToArray, since closing it writes the final block.
        using (var deflate = new DeflateStream(packed, CompressionLevel.NoCompression))
            deflate.Write("등불"u8);
        Assert.Equal("등불", UnZipStr(packed.ToArray()));
    }

    [Fact]
    public void Truncated_data_is_an_error()
    {
        var whole = ZipStr(string.Join(' ', Enumerable.Range(0, 3000)));
        // Lengths start at 1 because an empty array is valid input and unpacks to "".
        Assert.All(
            Enumerable.Range(1, whole.Length - 1),
            length => Assert.Throws<InvalidDataException>(() => UnZipStr(whole[..length]))
        );
    }

    [Fact]
    public void Uncompressed_data_is_an_error() =>
        Assert.Throws<InvalidDataException>(() => UnZipStr(Encoding.UTF8.GetBytes("{\"a\":1}")));
}
