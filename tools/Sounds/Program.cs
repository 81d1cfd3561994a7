// Writes sounds as WAV files and tells how loud and how shrill they are, and how loud an effect is that comes five times a second:
// dotnet run -c Release --project tools/Sounds -- OUTPUT_FOLDER [NAME ...]
using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using Bandwagon.Engine;

// Each named sound is fetched from a library that reads its JSON from the assets folder, written
// out as a WAV file and then measured on its samples, which gives one row of the table. Paths are
// relative, so the working directory matters. The exit code is 2 without arguments, 1 if anything
// was logged as an error, otherwise 0.
if (args.Length == 0)
{
    Console.Error.WriteLine("usage: Sounds OUTPUT_FOLDER [NAME ...]   (in the root of the repository)");
    return 2;
}
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
Log.Output = Console.Error;
const string Folder = "assets/sounds";
var names = args.Length > 1
    ? args[1..]
    : [.. Directory.GetFiles(Folder, "*.json").Select(f => Path.GetFileNameWithoutExtension(f)).Where(n => n != "instruments").Order()];
var library = new SoundLibrary(name => File.Exists($"{Folder}/{name}.json") ? File.ReadAllText($"{Folder}/{name}.json") : null);
Directory.CreateDirectory(args[0]);
Console.WriteLine($"{"sound",-20} {"seconds",8} {"loudness",9} {"peak",6} {"shrill",7} {"often",9} {"made in",8}");
foreach (var name in names)
{
    var watch = Stopwatch.StartNew();
    var clip = library.Get(name);
    var samples = clip.Samples;
    watch.Stop();
    WriteWave(Path.Combine(args[0], name + ".wav"), samples, clip.Rate);

    var sound = new float[samples.Length];
    // Scales 16-bit samples to -1 up to just below 1: -32768 becomes -1, 16384 becomes 0.5.
    for (var i = 0; i < sound.Length; i++)
        sound[i] = samples[i] / 32768f;
    var (loudness, peak) = (Decibels(Loudness.Measure(sound, clip.Rate)), Decibels(sound.Max(Math.Abs)));
    // Only clips under ten seconds get this figure; longer ones leave the column blank.
    var often = clip.Length < 10 ? $"{Decibels(Loudness.Measure(PlayOften(clip), AudioMixer.Rate)):0.0} dB" : "";
    Console.WriteLine($"{name,-20} {clip.Length,8:0.00} {loudness,6:0.0} dB {peak,6:0.0} {Shrillness.Measure(sound, clip.Rate),7:0%} {often,9} {watch.ElapsedMilliseconds,5} ms");
}
return Log.Entries.Any(e => e.Kind >= LogKind.Error) ? 1 : 0;

static float[] PlayOften(AudioClip clip)
{
    // One mixer serves all 15 starts, 0.2 seconds apart, so a clip longer than that overlaps
    // itself in the three seconds recorded.
    var mixer = new AudioMixer();
    return [.. Enumerable.Range(0, 15).SelectMany(_ =>
    {
        new SoundSource(mixer) { Clip = clip, Bus = AudioBus.Effects }.Play();
        return mixer.Record(0.2);
    })];
}

// Full scale, 1, gives 0 dB, 0.5 about -6 dB, and silence negative infinity.
static float Decibels(float level) => 20 * MathF.Log10(level);

static void WriteWave(string path, ReadOnlySpan<short> samples, int rate)
{
    // The RIFF size leaves out its own first 8 bytes: 4 for WAVE, 24 for the format chunk and 8
    // for the data chunk's head make 36. A frame is two channels of two bytes.
    const int Header = 36, FrameBytes = 4;
    using var file = new BinaryWriter(File.Create(path));
    var bytes = MemoryMarshal.AsBytes(samples);
    file.Write("RIFF"u8);
    file.Write(Header + bytes.Length);
    file.Write("WAVEfmt "u8);
    file.Write(16);
    file.Write((short)1);
    file.Write((short)2);
    file.Write(rate);
    file.Write(rate * FrameBytes);
    file.Write((short)FrameBytes);
    file.Write((short)16);
    file.Write("data"u8);
    file.Write(bytes.Length);
    file.Write(bytes);
}
