using System.Text.Json.Nodes;

namespace Bandwagon.Platform;

/// <summary>What the people on the boards are called. Two may have the same name, as it happens, but hardly ever two who began at about the same time.</summary>
internal sealed class RivalNames(JsonNode lists)
{
    /// <summary>Of so many people in a row, these many have a name that says something, and these an ordinary one. The rest has nicknames.</summary>
    private const int Row = 9;
    private const int Speaking = 4;
    private const int Ordinary = 3;

    private readonly string[] _speaking = Read(lists["speaking"]!);
    private readonly string[] _first = Read(lists["first"]!);
    private readonly string[] _last = Read(lists["last"]!);
    private readonly string[] _how = Read(lists["how"]!);
    private readonly string[] _what = Read(lists["what"]!);

    public string this[int person]
    {
        get
        {
            var (row, place) = Math.DivRem(person, Row);
            return place < Speaking ? _speaking[(row * Speaking + place) % _speaking.Length]
                : place < Speaking + Ordinary ? Combine(_first, " ", _last, row * Ordinary + place - Speaking)
                : Nickname(row * (Row - Speaking - Ordinary) + place - Speaking - Ordinary);
        }
    }

    private static string[] Read(JsonNode list) => [.. list.AsArray().Select(name => (string)name!)];

    private string Nickname(int number) => (number % 3) switch
    {
        0 => Combine(_how, "_", _what, number),
        1 => Combine(_how, "", _what, number) + (10 + number * 7 % 90),
        _ => Combine(_how, ".", _what, number),
    };

    /// <summary>Goes through all pairs before one comes again, and hardly ever gives neighbours the same half.</summary>
    private static string Combine(string[] first, string between, string[] second, int number)
    {
        var pairs = first.Length * second.Length;
        var pair = (int)((long)number % pairs * 7919 % pairs);
        return first[pair / second.Length] + between + second[pair % second.Length];
    }
}
