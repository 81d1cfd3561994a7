namespace Bandwagon.Drive;

/// <summary>
/// A random story of people who play on several devices. Whatever somebody does leaves a mark in his campaign or in an event, and in the end each mark must be in
/// his account, unless he has chosen another campaign. Nobody ever sees a mark of somebody else.
/// </summary>
public sealed partial class DeviceStory
{
    /// <summary>The marks of what was played begin with it.</summary>
    public const string Mark = "deed ";

    /// <summary>So often all devices are opened one after the other, until all show the same.</summary>
    private const int MostRounds = 6;

    /// <summary>Mostly it is one person with several devices.</summary>
    private static readonly string[] s_people = ["Ida", "Ida", "Ida", "Gus"];

    /// <summary>The game's own way to its backend, where all goes well, and two on which there may be trouble.</summary>
    private static readonly string[] s_roads = ["", nameof(Road.Embedded), nameof(Road.Hosted)];

    /// <summary>When an event ends. After four hours comes the next one, for the rest of the week.</summary>
    private static readonly DateTime s_eventEnd = new(2027, 3, 8, 4, 0, 0, DateTimeKind.Utc);

    /// <summary>Stories begin while an event is open: with much time for it, or with hardly any.</summary>
    private static readonly DateTime[] s_beginnings = [s_eventEnd.AddDays(-6), s_eventEnd.AddMinutes(-15)];

    /// <summary>How often each happens, compared with the others.</summary>
    private static readonly (int Weight, Action<DeviceStory, Device> Happen)[] s_deeds =
    [
        (20, (story, device) => story.LetPlay(device, isNew: story._dice.Next(4) == 0)),
        (6, (story, device) => story.GoToEvent(device)),
        (3, (story, device) => story.LeaveEvent(device)),
        (20, (story, _) => story.LetTimePass()),
        (10, (story, device) => story.LosePower(device)),
        (4, (story, device) => story.SignIn(device, story.Pick(s_people))),
        (2, (story, device) => story.SignOut(device)),
        (5, (story, device) => story.Pay(device)),
        (8, (story, device) => story.MakeTrouble(device)),
        (1, (story, _) => story.Damage()),
    ];

    /// <summary>How people leave a device for another one.</summary>
    private static readonly Action<DeviceStory, Device>[] s_partings =
    [
        (_, _) => { },
        (story, device) => story.Minimise(device),
        (story, device) => story.Close(device),
        (story, device) => story.LosePower(device),
    ];

    private readonly int _number;
    private readonly Random _dice;
    private readonly IReadOnlyList<Device> _devices;
    private readonly string _folder;
    private readonly string _road;
    private readonly List<string> _lines = [];

    /// <summary>Who has left each mark; "" for a guest.</summary>
    private readonly Dictionary<string, string> _marks = [];

    /// <summary>The run of an event in which each was left or paid for; "" for the campaign.</summary>
    private readonly Dictionary<string, string> _runs = [];

    /// <summary>Marks of campaigns in which nothing was won yet: they may give way to others of the same player.</summary>
    private readonly HashSet<string> _early = [];

    /// <summary>Marks of campaigns that somebody didn't choose.</summary>
    private readonly HashSet<string> _givenUp = [];

    /// <summary>What everybody has in the end, by name; a guest goes by his device.</summary>
    private readonly Dictionary<string, string[]> _found = [];

    private DateTime _now;

    public DeviceStory(int number, Random dice, IReadOnlyList<Device> devices, string folder)
    {
        (_number, _dice, _devices, _folder) = (number, dice, devices, folder);
        _now = Pick(s_beginnings);
        _road = Pick(IsHard ? s_roads[1..] : s_roads); // Some hard beginnings need trouble.
        _lines.Add($"{devices.Count} devices, {(_road == "" ? "plain" : _road.ToLowerInvariant())} backend");
    }

    /// <summary>First come the stories that begin in an order of events that is known to be hard, one of each, then as many others, and so on.</summary>
    private int Turn => (_number - 1) % (2 * s_openings.Length);

    private bool IsHard => Turn < s_openings.Length;

    private DateTime NextEventEnd => s_eventEnd.AddDays(7 * Math.Ceiling((_now - s_eventEnd).TotalDays / 7));

    /// <summary>What has happened, in plain words.</summary>
    public IReadOnlyList<string> Lines => _lines;

    /// <summary>So often somebody was asked which campaign goes on.</summary>
    public int Questions { get; private set; }

    /// <summary>So often one of the two had all that the other had.</summary>
    public int NeedlessQuestions { get; private set; }

    /// <summary>Answers what went wrong; "" if nothing has.</summary>
    public string Play()
    {
        try
        {
            foreach (var device in _devices)
                device.Begin(_now, _folder, _road, skew: _dice.Next(4) == 0 ? _dice.Next(-3600, 3600) : 0);
            Begin();
            GoOn();
            EndTrouble();
            Settle();
            if (_runs.Values.Any(run => run != ""))
            {
                LetEventEnd();
                Settle();
            }
            return FindLoss();
        }
        catch (InvalidOperationException e)
        {
            return e.Message;
        }
    }

    private void Begin()
    {
        if (!IsHard)
        {
            foreach (var device in _devices.Where(_ => _dice.Next(3) > 0))
                SignIn(device, Pick(s_people));
            return;
        }
        var (words, happen) = s_openings[Turn];
        _lines.Add(words);
        happen(this, _devices[0], _devices[1]);
    }

    private void GoOn()
    {
        var device = _devices[0];
        for (var left = _dice.Next(8, 30); left > 0; left--)
        {
            if (_dice.Next(3) == 0)
            {
                Pick(s_partings)(this, device);
                device = _devices[_dice.Next(_devices.Count)];
                LetPlay(device);
            }
            var number = _dice.Next(s_deeds.Sum(deed => deed.Weight));
            s_deeds.First(deed => (number -= deed.Weight) < 0).Happen(this, device);
        }
    }

    private T Pick<T>(IReadOnlyList<T> among) => among[_dice.Next(among.Count)];

    // ---- The end ----

    private void EndTrouble()
    {
        foreach (var device in _devices)
            Do(device, "has no more trouble", "calm");
    }

    /// <summary>All open their campaigns wherever they have played, until every device shows the same and nothing is asked any more.</summary>
    private void Settle()
    {
        for (var (visits, agreed) = (0, 0); agreed < _devices.Count; visits++)
        {
            if (visits == MostRounds * _devices.Count)
                throw new InvalidOperationException("The devices never agree.");
            agreed = Visit(_devices[visits % _devices.Count]) ? agreed + 1 : 1;
        }
    }

    /// <summary>Answers whether all is there as it was seen elsewhere.</summary>
    private bool Visit(Device device)
    {
        var (questions, isSame) = (Questions, true);
        MakeReady(device, isPatient: true); // It may show who has signed in.
        // What a guest has played belongs to whoever has signed in there.
        foreach (var player in device.Players.Where(player => player != "").Order().DefaultIfEmpty("").ToArray())
        {
            if (player != device.Player)
            {
                Do(device, $"{player} signs in", "sign in", player);
                MakeReady(device, isPatient: true);
            }
            Do(device, $"{NameOf(player)} looks: {Describe(device.View.Marks)}", "upload");
            MakeReady(device, isPatient: true);
            var who = player == "" ? device.Name : player;
            isSame &= !_found.TryGetValue(who, out var known) || known.ToHashSet().SetEquals(device.View.Marks);
            _found[who] = device.View.Marks;
        }
        Close(device);
        return isSame && questions == Questions;
    }

    /// <summary>What was bought there, and has waited in the store since another campaign was chosen, is given at home then.</summary>
    private void LetEventEnd()
    {
        _now = NextEventEnd.AddHours(2);
        _lines.Add("The event ends");
    }

    private string FindLoss()
    {
        // A guest's campaign may have become anybody's who signed in there.
        var all = _found.Values.SelectMany(marks => marks).ToHashSet();
        bool IsThere(string mark, string player) => player == "" ? all.Contains(mark) : _found[player].Contains(mark);
        var lost = _marks.Where(mark => !_givenUp.Contains(mark.Key) && !_early.Contains(mark.Key) && !IsThere(mark.Key, mark.Value)).ToArray();
        if (lost.Length > 0)
            return "Lost without a question: " + string.Join(", ", lost.Select(mark => $"{mark.Key} of {NameOf(mark.Value)}"));
        var taken = _marks.Where(mark => mark.Value != "" && _found.Any(player => player.Key != mark.Value && player.Value.Contains(mark.Key)));
        return string.Join(", ", taken.Select(mark => $"Somebody else has {mark.Key} of {mark.Value}"));
    }

    private static string NameOf(string player) => player == "" ? "a guest" : player;

    private static string Describe(string[] marks) =>
        marks.Length == 0 ? "nothing" : string.Join('+', marks.Select(mark => mark.Replace(Mark, "", StringComparison.Ordinal)));
}
