namespace Bandwagon.Platform;

/// <summary>
/// A board in order, the best first, and of equals the one who came first. Between two questions only those are looked at who have played, and only who has
/// got further changes his place.
/// </summary>
internal sealed class Board(Crowd crowd, Scoring? scoring)
{
    /// <summary>Of somebody who isn't on the board.</summary>
    private const ulong Nowhere = ulong.MaxValue;

    // By person.
    private readonly List<ulong> _ranks = [];
    private readonly List<int> _next = [];

    // The accounts of this backend.
    private readonly List<(string Id, ulong Rank)> _accounts = [];

    private readonly List<(ulong Rank, int Who)> _moved = [];
    private (ulong Rank, int Who)[] _order = [];
    private (ulong Rank, int Who)[] _spare = [];
    private int _count;
    private int _now;

    /// <summary>How many are on it.</summary>
    public int Count => _count;

    /// <summary>Lets the people play until now.</summary>
    public void Advance(int now)
    {
        if (now < _now)
            Forget();
        _now = now;
        for (var who = _ranks.Count; scoring is not null && who < crowd.CountAt(now); who++)
        {
            _ranks.Add(Nowhere);
            _next.Add(0);
        }
        for (var who = 0; who < _next.Count; who++)
        {
            if (_next[who] <= now)
                Play(who, now);
        }
        Settle();
    }

    /// <summary>Sets what an account has reached.</summary>
    public void Set(string account, int value, int since)
    {
        var rank = RankOf(value, since);
        var index = _accounts.FindIndex(entry => entry.Id == account);
        if (index >= 0 && _accounts[index].Rank == rank)
            return;
        if (index < 0)
        {
            index = _accounts.Count;
            _accounts.Add((account, Nowhere));
        }
        _accounts[index] = (account, rank);
        _moved.Add((rank, ~index));
        Settle();
    }

    /// <summary>The place of an account, from 0; -1 if it isn't on the board.</summary>
    public int Find(string account)
    {
        var index = _accounts.FindIndex(entry => entry.Id == account);
        return index < 0 ? -1 : Array.BinarySearch(_order, 0, _count, (_accounts[index].Rank, ~index));
    }

    /// <summary>Who stands at a place, and with what: a person by number, or an account by id.</summary>
    public (int Person, string? Account, int Value) this[int place]
    {
        get
        {
            var (rank, who) = _order[place];
            return (who, who < 0 ? _accounts[~who].Id : null, int.MaxValue - (int)(rank >> 32));
        }
    }

    /// <summary>The smaller, the better.</summary>
    private static ulong RankOf(int value, int since) => (ulong)(uint)(int.MaxValue - value) << 32 | (uint)since;

    private void Play(int who, int now)
    {
        var rival = crowd[who];
        var visits = rival.VisitsUntil(now);
        _next[who] = rival.NextAfter(visits);
        var rank = scoring!.Of(rival, visits) is var (value, since) ? RankOf(value, since) : Nowhere;
        if (rank == _ranks[who])
            return;
        _ranks[who] = rank;
        _moved.Add((rank, who));
    }

    /// <summary>Takes out those who have moved, and puts them back where they belong now. The others are in order already.</summary>
    private void Settle()
    {
        if (_moved.Count == 0)
            return;
        _moved.Sort();
        if (_spare.Length < _count + _moved.Count)
            _spare = new (ulong, int)[Math.Max(_count + _moved.Count, _spare.Length * 2)];
        var (count, moved) = (0, 0);
        for (var i = 0; i < _count; i++)
        {
            var entry = _order[i];
            if (entry.Rank != (entry.Who < 0 ? _accounts[~entry.Who].Rank : _ranks[entry.Who]))
                continue;
            while (moved < _moved.Count && _moved[moved].CompareTo(entry) < 0)
                _spare[count++] = _moved[moved++];
            _spare[count++] = entry;
        }
        while (moved < _moved.Count && _moved[moved].Rank != Nowhere)
            _spare[count++] = _moved[moved++];
        (_order, _spare, _count) = (_spare, _order, count);
        _moved.Clear();
    }

    /// <summary>The clock was set back: what they have reached since hasn't happened.</summary>
    private void Forget()
    {
        _ranks.Clear();
        _next.Clear();
        _count = 0;
        _moved.AddRange(_accounts.Select((account, index) => (account.Rank, ~index)));
    }
}
