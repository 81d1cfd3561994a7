using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quillfen;

/// <summary>
/// Amounts travel through JSON as texts of digits, for a JSON number would lose some. Null and the empty text read as
/// zero, also where the amount may be missing: only a key that the JSON leaves out leaves the field as it was.
/// </summary>
public sealed class BigIntegerConverter : JsonConverterFactory
{
    public override bool CanConvert(Type typeToConvert) =>
        typeToConvert == typeof(BigInteger) || typeToConvert == typeof(BigInteger?);

    public override JsonConverter CreateConverter(Type typeToConvert, JsonSerializerOptions options) =>
        typeToConvert == typeof(BigInteger) ? new Present() : new Optional();

    static BigInteger Read(ref Utf8JsonReader reader)
    {
        if (reader.TokenType is not (JsonTokenType.String or JsonTokenType.Null))
            throw new JsonException("An amount must be a JSON text, not a " + reader.TokenType + ".");

        var text = reader.GetString();
        if (string.IsNullOrEmpty(text))
            return new BigInteger();
        try
        {
            return new BigInteger(text);
        }
        catch (Exception error) when (error is ArgumentException or FormatException or IndexOutOfRangeException)
        {
            throw new JsonException("\"" + text + "\" is not an amount.", error);
        }
    }

    sealed class Present : JsonConverter<BigInteger>
    {
        public override bool HandleNull => true;

        public override BigInteger Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            BigIntegerConverter.Read(ref reader);

        public override void Write(Utf8JsonWriter writer, BigInteger value, JsonSerializerOptions options) =>
            writer.WriteStringValue(value.ToString());
    }

    sealed class Optional : JsonConverter<BigInteger?>
    {
        public override bool HandleNull => true;

        public override BigInteger? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            BigIntegerConverter.Read(ref reader);

        public override void Write(Utf8JsonWriter writer, BigInteger? value, JsonSerializerOptions options) =>
            writer.WriteStringValue(value?.ToString());
    }
}
