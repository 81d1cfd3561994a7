/*
 * DictParserUtil looks values up by these exact texts, so a key changed here but not in the
 * content reads as missing.
 */
namespace Quillfen;

/// <summary>The keys under which parameter dictionaries hold their values.</summary>
public static class DictParserKey
{
    public const string TYPE = "type";
    public const string BOOL = "bool";
    public const string STRING = "string";
    public const string INT = "int";
    /// <summary>
    /// Must hold a text: a bare number is logged and reads as 0.
    /// </summary>
    public const string BIG_INT = "bigInt";
    public const string DATE = "date";
    /// <summary>
    /// Only a real bool counts; the text "true", enough under BOOL, does not.
    /// </summary>
    public const string YEARLY = "yearly";
    public const string DICTIONARY = "dictionary";
    public const string LIST = "list";
    public const string COMPARISON_TYPE = "comparisonType";
    public const string OPERATOR_TYPE = "operatorType";
    public const string STAT_TYPE = "statType";
    public const string STAT_NAME = "statName";
    public const string INVESTMENT = "investment";
    public const string TAG_VALUE = "tagValue";
    /// <summary>
    /// A fraction such as 2.5 is logged and reads as 0.
    /// </summary>
    public const string COUNT = "count";
    public const string NAME = "name";
}
