using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace MorvellanServer;

/// <summary>
/// Writes a reply as one JSON string, piece by piece. Quoting a megabyte at once takes several more for
/// each client that reads.
/// </summary>
sealed class ReplyConverter : JsonConverter<Reply>
{
    /// <summary>Fits into a buffer of 16 KB, even if a few letters are quoted.</summary>
    const int PieceSize = 16_000;

    public override void Write(Utf8JsonWriter writer, Reply reply, JsonSerializerOptions options)
    {
        writer.WriteStringValueSegment(Encoding.UTF8.GetBytes(reply.Start), isFinalSegment: false);
        for (int start = 0; start < reply.Value.Length; start += PieceSize)
            writer.WriteStringValueSegment(
                reply.Value.AsSpan(start, Math.Min(PieceSize, reply.Value.Length - start)),
                isFinalSegment: false
            );
        writer.WriteStringValueSegment(Encoding.UTF8.GetBytes(Reply.End), isFinalSegment: true);
    }

    public override Reply Read(
        ref Utf8JsonReader reader,
        Type type,
        JsonSerializerOptions options
    ) => throw new NotSupportedException();
}
