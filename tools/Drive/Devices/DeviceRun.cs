using System.Globalization;

namespace Bandwagon.Drive;

/// <summary>Plays many stories, as many side by side as the computer has cores, and tells those in which something went wrong.</summary>
public sealed class DeviceRun(DeviceOptions options, TextWriter output)
{
    private const int MostDevices = 3;

    private readonly Lock _gate = new();
    private readonly Queue<int> _numbers = new(options.Story is { } story ? [story] : Enumerable.Range(1, options.Stories));
    private int _failures;
    private int _questions;
    private int _needless;

    /// <summary>False if anything was lost or went wrong.</summary>
    public bool Play()
    {
        var count = _numbers.Count;
        var lanes = Enumerable.Range(0, Math.Min(count, Environment.ProcessorCount)).Select(_ => new Thread(PlayLane)).ToList();
        lanes.ForEach(lane => lane.Start());
        lanes.ForEach(lane => lane.Join());
        output.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{count} stories, {_questions} times asked which campaign goes on ({_needless} without need), {_failures} went wrong"));
        return _failures == 0;
    }

    /// <summary>One story after the other with the same programs, for their start takes longer than a story.</summary>
    private void PlayLane()
    {
        var devices = new List<Device>();
        while (TakeNumber() is { } number)
        {
            // Stories of one seed have nothing in common with those of the next.
            var dice = new Random((options.Seed * 1_000_003) + number);
            var count = dice.Next(2, MostDevices + 1);
            while (devices.Count < count)
                devices.Add(new Device($"{(char)('A' + devices.Count)}"));
            var folder = Directory.CreateTempSubdirectory("bandwagon-devices-").FullName;
            var story = new DeviceStory(number, dice, devices[..count], folder);
            var trouble = story.Play();
            if (devices.Exists(device => device.HasCrashed))
            {
                devices.ForEach(device => device.Dispose());
                devices.Clear();
            }
            devices.ForEach(device => device.End());
            Report(number, story, trouble);
            Directory.Delete(folder, recursive: true);
        }
        devices.ForEach(device => device.Dispose());
    }

    private int? TakeNumber()
    {
        lock (_gate)
            return _numbers.TryDequeue(out var number) ? number : null;
    }

    private void Report(int number, DeviceStory story, string trouble)
    {
        lock (_gate)
        {
            _questions += story.Questions;
            _needless += story.NeedlessQuestions;
            if (trouble != "")
            {
                _failures++;
                output.WriteLine($"! --devices 1 --seed {options.Seed} --story {number}: {trouble}");
            }
            if (trouble != "" || options.Story is not null)
                output.WriteLine($"    {string.Join("\n    ", story.Lines)}\n");
        }
    }
}
