namespace Bandwagon.Platform;

/// <summary>
/// Somebody who plays as he always does: so many visits a day, so much done at each, until he has had enough. Where he stands at any moment follows from that,
/// so nobody has to watch him.
/// </summary>
internal readonly struct Rival
{
    public const int Day = 86400;

    /// <summary>People sleep. They look in during the hours after that at which they began.</summary>
    private const int Awake = 15 * 3600;

    private const int FewestVisits = 3;
    private const int MostVisits = 8;

    /// <summary>The first visit is a short one: everything is new.</summary>
    private const double FirstVisit = 0.25;

    private readonly uint _seed;
    private readonly int _begins;
    private readonly int _visitsADay;
    private readonly int _lastVisit;
    private readonly double _strength;

    /// <param name="seed">Who he is.</param>
    /// <param name="begins">When he plays for the first time, in Unix seconds.</param>
    /// <param name="strength">How many days' progress he makes in a day.</param>
    /// <param name="stays">For how many days he plays.</param>
    public Rival(uint seed, int begins, double strength, double stays)
    {
        (_seed, _begins, _strength) = (seed, begins, strength);
        _visitsADay = FewestVisits + (int)(Chance(seed, 0) * (MostVisits + 1 - FewestVisits));
        _lastVisit = Math.Max(1, (int)Math.Ceiling(stays * _visitsADay));
    }

    /// <summary>A number from 0 to 1 that is always the same for the same question.</summary>
    public static double Chance(uint seed, uint question) => Mix(seed, question) / (double)uint.MaxValue;

    public static uint Mix(uint seed, uint question)
    {
        var mixed = seed * 0x9E3779B9 ^ (question + 0x7F4A7C15) * 0x85EBCA6B;
        mixed = (mixed ^ mixed >> 15) * 0x2C1B3C6D;
        mixed = (mixed ^ mixed >> 12) * 0x297A2D39;
        return mixed ^ mixed >> 15;
    }

    /// <summary>How often he has played until then.</summary>
    public int VisitsUntil(int time)
    {
        if (time < _begins)
            return 0;
        var visits = (time - _begins) / Day * _visitsADay;
        while (visits < _lastVisit && TimeOf(visits + 1) <= time)
            visits++;
        return Math.Min(visits, _lastVisit);
    }

    /// <summary>When he plays after so many visits; never if he has had enough.</summary>
    public int NextAfter(int visits) => visits < _lastVisit ? TimeOf(visits + 1) : int.MaxValue;

    /// <summary>When he plays for the first, second, ... time.</summary>
    public int TimeOf(int visit)
    {
        var (day, ofDay) = Math.DivRem(visit - 1, _visitsADay);
        var hour = visit == 1 ? 0 : (ofDay + Chance(_seed, (uint)visit)) / _visitsADay;
        return _begins + day * Day + (int)(hour * Awake);
    }

    /// <summary>Days' progress after so many visits.</summary>
    public double ProgressAfter(int visits) => (visits - 1 + FirstVisit) * _strength / _visitsADay;

    /// <summary>The visit at which he has made so much progress.</summary>
    public int VisitOf(double progress) => Math.Max(1, (int)Math.Ceiling(progress * _visitsADay / _strength + 1 - FirstVisit - 1e-9));
}
