using Bandwagon.Engine;

namespace Bandwagon.Drive;

/// <summary>
/// Kills a game at a moment. From then on nothing reaches the disk, so what it still does while it is taken down leaves no trace. Without a moment it only
/// counts those that there are.
/// </summary>
public sealed class SuddenEnd : IDisposable
{
    private readonly HeadlessGame _game;
    private readonly KillMoment? _moment;
    private readonly Action? _beforeFrame;
    private readonly Lock _disk = new();
    private int _frames;
    private int _writes;
    private bool _isDead;

    public SuddenEnd(HeadlessGame game, KillMoment? moment = null)
    {
        (_game, _moment, _beforeFrame) = (game, moment, game.BeforeFrame);
        _game.BeforeFrame = BeginFrame;
        SafeFile.TakeStep = Write;
    }

    /// <summary>All that have passed.</summary>
    public IEnumerable<KillMoment> Moments => Enumerable.Range(0, _frames).Select(i => new KillMoment(false, i))
        .Concat(Enumerable.Range(0, _writes).Select(i => new KillMoment(true, i)));

    /// <summary>Kills the program while something is done, or at the end of it.</summary>
    public static void Kill(HeadlessGame game, KillMoment moment, Action play)
    {
        using var end = new SuddenEnd(game, moment);
        try
        {
            play();
        }
        catch (KilledException)
        {
            // So it should be.
        }
        game.Kill();
    }

    /// <summary>Lets the next program write again.</summary>
    public void Dispose()
    {
        _game.BeforeFrame = _beforeFrame;
        SafeFile.TakeStep = step => step();
    }

    private void BeginFrame()
    {
        _beforeFrame?.Invoke();
        _isDead |= _moment == new KillMoment(false, _frames++);
        if (_isDead)
            throw new KilledException();
    }

    /// <summary>One step at a time, whichever thread it comes from: a power cut has an order, too.</summary>
    private void Write(Action step)
    {
        lock (_disk)
        {
            _isDead |= _moment == new KillMoment(true, _writes++);
            if (!_isDead)
                step();
        }
    }
}
