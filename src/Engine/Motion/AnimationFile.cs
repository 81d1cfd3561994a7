using System.Globalization;

namespace Bandwagon.Engine;

/// <summary>
/// The states of an animator, written in assets/animations/NAME.anim:
/// <code>
/// Idle loop                                    # a state; the first one is where it begins
///   arm rotation 0:0 0.5:-12 1:0               # object, property, then time:value
///   . scale 0:1 0.1:1.2,0.9~OutBack 0.4:1      # . is the animator's own object; a curve of Ease leads to its key
///   face sprite 0:smile 0.8:blink
///   -> Bounce Purchase                         # goes there once the trigger is set, or while the switch is on
///   -> Rich Quantity>=25 !Asleep               # all conditions must hold
/// Bounce
///   . position 0.2:0,-30~OutQuad 0.4:0,0       # a first key after 0 is reached from wherever the last state left it
///   -> Idle                                    # without conditions: at its end
/// *
///   -> Bounce Milestone                        # from any state
/// </code>
/// Properties: position and rotation (added to what the template has), scale and alpha (times what it has), color, wash, sprite.
/// What a state doesn't move stands as in the template.
/// </summary>
internal sealed class AnimationFile
{
    private static readonly Dictionary<string, AnimationFile?> s_files = [];
    private static readonly char[] s_signs = ['<', '>', '=', '!'];

    private readonly Dictionary<string, AnimationState> _states = [];

    static AnimationFile() => AssetFiles.Changed += Forget;

    private AnimationFile(string name, string text)
    {
        foreach (var line in TemplateText.Read(text, name + ".anim", Problems))
            ReadState(line);
        foreach (var exit in _states.Values.Append(Any).SelectMany(s => s.Exits).Where(e => !_states.ContainsKey(e.To)))
            Problems.Add($"{name}.anim: there is no state {exit.To} to go to");
        if (First is null)
            Problems.Add($"{name}.anim: the animation has no states");
    }

    public AnimationState? First { get; private set; }

    /// <summary>Its ways lead out of every state.</summary>
    public AnimationState Any { get; } = new(new AnimationClip("*"));

    public IEnumerable<AnimationTrack> Tracks => _states.Values.SelectMany(s => s.Clip.Tracks);

    public List<string> Problems { get; } = [];

    /// <summary>Reads all files anew when they are next asked for: other ones may have come, or names of colours mean something else.</summary>
    public static void Forget() => s_files.Clear();

    /// <summary>Null, which is logged once, if there is no such file.</summary>
    public static AnimationFile? Get(string name)
    {
        if (s_files.TryGetValue(name, out var known))
            return known;
        var file = Read(name);
        if (file is null)
            Log.Error($"There is no animation {name}");
        file?.Problems.ForEach(Log.Error);
        return s_files[name] = file;
    }

    public static AnimationFile? Read(string name) =>
        AssetFiles.ReadText($"animations/{name}.anim") is { } text ? new AnimationFile(name, text) : null;

    public AnimationState? Find(string state) => _states.GetValueOrDefault(state);

    private void ReadState(TemplateLine line)
    {
        var state = line.Name == "*" ? Any : new AnimationState(new AnimationClip(line.Name));
        if (state != Any && !_states.TryAdd(line.Name, state))
            Problems.Add($"{line.Place}: the state {line.Name} is there twice");
        if (state != Any)
            First ??= state;
        foreach (var child in line.Children)
        {
            if (child.Name == "->")
                ReadExit(child, state);
            else
                ReadTrack(child, state.Clip);
        }
        state.Clip.Seconds = state.Clip.Tracks.Select(t => t.Keys[^1].Time).DefaultIfEmpty().Max();
        foreach (var word in line.Words)
        {
            if (word is { IsPlain: true, Value: "loop" })
                state.Clip.Loops = true;
            else if (word.Key == "seconds" && float.TryParse(word.Value, CultureInfo.InvariantCulture, out var seconds))
                state.Clip.Seconds = seconds;
            else
                Problems.Add($"{word.Place}: a state can be followed by loop and seconds=, not by \"{Written(word)}\"");
        }
    }

    private void ReadExit(TemplateLine line, AnimationState state)
    {
        if (line.Words.Count == 0)
        {
            Problems.Add($"{line.Place}: -> needs a state to go to");
            return;
        }
        var conditions = new List<AnimationCondition>();
        foreach (var word in line.Words.Skip(1).Select(Written))
        {
            var sign = word.IndexOfAny(s_signs, 1);
            var value = sign < 0 ? 0 : word.AsSpan(sign).TrimStart(s_signs).Length;
            if (sign < 0)
                conditions.Add(word[0] == '!' ? new AnimationCondition(word[1..], "=", 0) : new AnimationCondition(word, "!=", 0));
            else if (int.TryParse(word.AsSpan(word.Length - value), CultureInfo.InvariantCulture, out var number)
                && word[sign..^value] is "<" or ">" or "<=" or ">=" or "=" or "!=")
                conditions.Add(new AnimationCondition(word[..sign], word[sign..^value], number));
            else
                Problems.Add($"{line.Place}: \"{word}\" is no condition");
        }
        state.Exits.Add(new AnimationExit(line.Words[0].Value, conditions));
    }

    private void ReadTrack(TemplateLine line, AnimationClip clip)
    {
        var property = line.Words.Count > 0 ? line.Words[0].Value : "";
        var keys = new List<AnimationKey>();
        if (!AnimatedProperty.All.TryGetValue(property, out var kind))
        {
            Problems.Add($"{line.Place}: \"{property}\" can't be animated, only {string.Join(", ", AnimatedProperty.All.Keys)}");
            return;
        }
        foreach (var word in line.Words.Skip(1))
        {
            if (ReadKey(word.Value, kind) is { } key && (keys.Count == 0 || key.Time > keys[^1].Time))
                keys.Add(key);
            else
                Problems.Add($"{line.Place}: \"{word.Value}\" is no time:value for {property} after the one before it");
        }
        if (line.Words.Count == 1)
            Problems.Add($"{line.Place}: a track needs keys, as in 0:1");
        if (keys.Count > 0)
            clip.Tracks.Add(new AnimationTrack(line.Name == "." ? "" : line.Name, property, keys));
    }

    private static AnimationKey? ReadKey(string text, AnimatedProperty property)
    {
        var colon = text.IndexOf(':');
        var tilde = text.IndexOf('~');
        var curve = tilde < 0 ? Ease.InOutSine : TemplateValue.TryRead(typeof(Curve), text[(tilde + 1)..], out var named) ? (Curve)named! : null;
        if (colon < 0 || curve is null || !float.TryParse(text.AsSpan(0, colon), CultureInfo.InvariantCulture, out var time))
            return null;
        var value = text[(colon + 1)..(tilde < 0 ? text.Length : tilde)];
        return property.Parse(value) is { } numbers ? new AnimationKey(time, numbers, value, curve) : null;
    }

    private static string Written(TemplateWord word) => word.IsPlain ? word.Value : $"{word.Key}={word.Value}";
}
