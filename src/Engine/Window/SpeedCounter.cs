using System.Diagnostics;

namespace Bandwagon.Engine;

/// <summary>Counts frames and what they cost.</summary>
internal sealed class SpeedCounter
{
    private readonly Process _process = Process.GetCurrentProcess();
    private readonly Stopwatch _clock = Stopwatch.StartNew();
    private Sample _total;
    private Sample _last;
    private Sample _started;

    public void CountFrame() => _total.Frames++;

    public void CountDrawn(float share)
    {
        _total.Drawn++;
        _total.Share += share;
    }

    /// <summary>The last second in words, once a second; null in between.</summary>
    public string? Read()
    {
        if (_clock.Elapsed.TotalSeconds - _last.Seconds < 1)
            return null;
        var now = Now();
        var text = now.Since(_last);
        _last = now;
        if (_started.Seconds == 0)
            _started = now;
        return text;
    }

    /// <summary>All but the first second, which belongs to starting.</summary>
    public string Summary()
    {
        var now = Now();
        return $"{now.Seconds - _started.Seconds:0.0} s: {now.Since(_started)}, {_process.WorkingSet64 >> 20} MB of memory.";
    }

    private Sample Now()
    {
        _process.Refresh();
        return _total with { Seconds = _clock.Elapsed.TotalSeconds, Busy = _process.TotalProcessorTime.TotalSeconds };
    }

    private record struct Sample(int Frames, int Drawn, double Share, double Seconds, double Busy)
    {
        public readonly string Since(Sample other)
        {
            var seconds = Seconds - other.Seconds;
            var drawn = Drawn - other.Drawn;
            return $"{(Frames - other.Frames) / seconds:0} frames a second, {drawn / seconds:0} drawn ({(Share - other.Share) / Math.Max(1, drawn):0%} of the"
                + $" stage), {(Busy - other.Busy) / seconds:0.0%} of a processor core";
        }
    }
}
