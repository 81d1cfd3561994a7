using System.Text.Json.Nodes;

namespace Quillfen;

/// <summary>
/// The parameters of a prerequisite or an objective, read once and kept typed. What is missing or malformed is logged then, and such terms are never met.
/// </summary>
sealed class Terms
{
    readonly Parameters m_source;
    readonly string[] m_needed;
    readonly int m_date;
    List<Parameters>? m_children;

    public readonly string text;
    public readonly int number;
    public readonly bool expected;
    public readonly BigInteger amount;
    public readonly string investment;
    public readonly string statType;
    public readonly string statName;
    public readonly string trophyType;
    public readonly string? tagValue;
    public readonly List<string>? list;
    public readonly string comparison;
    /// <summary>None for the mode being played.</summary>
    public readonly GameMode gameMode;

    public bool isComplete { get; private set; } = true;

    /// <summary>Seconds since 1970; 0 for none.</summary>
    public int date => DictParserUtil.IsYearly(m_source) ? DictParserUtil.ParseDate(m_source) : m_date;

    /// <summary>Reads the needed keys, written with blanks between them, and leaves all others alone.</summary>
    public Terms(Parameters source, string needed)
    {
        m_source = source;
        m_needed = needed.Split(' ');
        text = Read(DictParserKey.STRING, DictParserUtil.ValueType.STRING, "");
        number = Read(DictParserKey.INT, DictParserUtil.ValueType.INT, 0);
        expected = Read(DictParserKey.BOOL, DictParserUtil.ValueType.BOOL, false);
        amount = Read(DictParserKey.BIG_INT, DictParserUtil.ValueType.STRING, "0") == "0" ? 0 : source.Amount(DictParserKey.BIG_INT) ?? Gap<BigInteger>(0);
        investment = Read(DictParserKey.INVESTMENT, DictParserUtil.ValueType.STRING, "");
        statType = Read(DictParserKey.STAT_TYPE, DictParserUtil.ValueType.STRING, "");
        statName = Read(DictParserKey.STAT_NAME, DictParserUtil.ValueType.STRING, "");
        trophyType = Read("trophyType", DictParserUtil.ValueType.STRING, "");
        tagValue = Needs(DictParserKey.TAG_VALUE) ? DictParserUtil.ParseTagValue(source) : null;
        m_date = Needs(DictParserKey.DATE) ? DictParserUtil.ParseDate(source) : 0;
        list = Needs(DictParserKey.LIST) ? DictParserUtil.ParseList<string>(source) : null;
        comparison = DictParserUtil.ParseComparisonType(source, ComparisonType.GE);
        gameMode = DictParserUtil.ParseGameMode(source, false);
    }

    public string? Word(string key) => DictParserUtil.ParseDictionaryValue(m_source, key, DictParserUtil.ValueType.STRING, true, false) as string;

    /// <summary>The conditions that this one is made of, or null without any such key. What isn't a condition is left out.</summary>
    public List<Parameters>? Children(string key) => m_children ??= ReadChildren(m_source.GetValueOrDefault(key));

    static List<Parameters>? ReadChildren(object? value) => JsonNode.Parse(JsonUtil.Serialize(value)) switch
    {
        JsonArray elements => [.. elements.OfType<JsonObject>().Select(element => JsonUtil.Deserialize<Parameters>(element.ToJsonString())!)],
        JsonObject only => [JsonUtil.Deserialize<Parameters>(only.ToJsonString())!],
        _ => null,
    };

    bool Needs(string key) => m_needed.Contains(key);

    T Read<T>(string key, DictParserUtil.ValueType type, T otherwise) =>
        !Needs(key) ? otherwise : DictParserUtil.ParseDictionaryValue(m_source, key, type, true, false) is T value ? value : Gap(otherwise);

    T Gap<T>(T otherwise)
    {
        isComplete = false;
        return otherwise;
    }
}
