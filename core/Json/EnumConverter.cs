/*
 * Converts enums to and from JSON for the serializer. The factory accepts each enum type and
 * creates an Of for it by reflection, which then handles values and dictionary keys. Text in
 * either place goes through Parse.
 */
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace MorvellanCore;

/// <summary>
/// Writes enum values as numbers and enum dictionary keys as names. Reads both forms.
/// </summary>
sealed class EnumConverter : JsonConverterFactory
{
    public override bool CanConvert(Type type) => type.IsEnum;

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Of<>).MakeGenericType(type))!;

    sealed class Of<T> : JsonConverter<T>
        where T : struct, Enum
    {
        /// <summary>Almost every enum is, and converts without an allocation.</summary>
        static readonly bool isInt = Enum.GetUnderlyingType(typeof(T)) == typeof(int);

        /// <summary>
        /// Numbers are not checked against the defined members, so an undefined value survives
        /// reading.
        /// </summary>
        public override T Read(
            ref Utf8JsonReader reader,
            Type type,
            JsonSerializerOptions options
        ) =>
            reader.TokenType == JsonTokenType.Number
                ? (T)Enum.ToObject(typeof(T), reader.GetInt64())
                : Parse(reader.GetString());

        /// <summary>
        /// BitCast throws if the sizes differ, so isInt must guard it.
        /// </summary>
        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WriteNumberValue(isInt ? Unsafe.BitCast<T, int>(value) : Convert.ToInt64(value));

        public override T ReadAsPropertyName(
            ref Utf8JsonReader reader,
            Type type,
            JsonSerializerOptions options
        ) => Parse(reader.GetString());

        /// <summary>
        /// A value without a name is written as its digits, such as "7", which Parse also accepts.
        /// </summary>
        public override void WriteAsPropertyName(
            Utf8JsonWriter writer,
            T value,
            JsonSerializerOptions options
        ) => writer.WritePropertyName(value.ToString());

        /// <summary>
        /// Names are case-sensitive. Null or an unknown name throws.
        /// </summary>
        static T Parse(string? name) =>
            Enum.TryParse<T>(name, out var value) ? value : throw new JsonException();
    }
}
