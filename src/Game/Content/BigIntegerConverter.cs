using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quillfen;

/// <summary>
/// Amounts travel through JSON as texts of digits, for a JSON number would lose some. Null and the empty text read as
/// zero: only a key that the JSON leaves out leaves the field as it was.
/// </summary>
public sealed class BigIntegerConverter : JsonConverter<BigInteger>
{
    public override bool HandleNull => true;

    public override BigInteger Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        if (reader.TokenType is not (JsonTokenType.String or JsonTokenType.Null))
            throw new JsonException("An amount must be a JSON text, not a " + reader.TokenType + ".");

        var text = reader.GetString();
        return string.IsNullOrEmpty(text) ? 0 : ParameterReads.ToAmount(text) ?? throw new JsonException("\"" + text + "\" is not an amount.");
    }

    public override void Write(Utf8JsonWriter writer, BigInteger value, JsonSerializerOptions options) =>
        writer.WriteStringValue(value.ToString());
}
