using System.Globalization;

namespace MorvellanEngine;

/// <summary>
/// Plays a music notation such as "A4 C5:2 (A3 E4) - | G#4:.5": notes with their length in beats if
/// it is not 1, chords in brackets and "-" for a rest. The first note of a bar is slightly
/// accented.
/// </summary>
public static class Melody
{
    static readonly string[] names =
    [
        "C",
        "C#",
        "D",
        "D#",
        "E",
        "F",
        "F#",
        "G",
        "G#",
        "A",
        "A#",
        "B",
    ];

    /// <summary>
    /// Adds the notes to a wave, with small random variations in timing and strength. The
    /// instrument receives each note's pitch and duration in seconds.
    /// </summary>
    public static Wave Play(
        this Wave wave,
        string notes,
        float beat,
        Func<float, float, float[]> instrument,
        float at = 0,
        float gain = 1,
        float side = 0
    )
    {
        var played = new Dictionary<(string, float), float[]>();
        var random = new Random(notes.Length);
        foreach (var (name, start, beats, opensBar) in Read(notes))
        {
            if (!played.TryGetValue((name, beats), out var sound))
                played[(name, beats)] = sound = instrument(Pitch(name), beats * beat);
            float late = random.NextSingle() * .012f,
                strength = .88f + random.NextSingle() * .12f + (opensBar ? .12f : 0);
            wave.Add(sound, at + start * beat + late, gain * strength, side);
        }
        return wave;
    }

    /// <summary>Returns every note with its start and length in beats.</summary>
    public static IEnumerable<(string Name, float Start, float Beats, bool OpensBar)> Read(
        string notes
    )
    {
        float start = 0;
        bool isChord = false,
            opensBar = true;
        foreach (var word in notes.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
        {
            if (word == "|")
            {
                opensBar = true;
                continue;
            }
            isChord |= word[0] == '(';
            var parts = word.Trim('(').Split(':');
            string name = parts[0].Trim(')');
            float beats =
                parts.Length > 1 ? float.Parse(parts[1], CultureInfo.InvariantCulture) : 1;
            if (name != "-")
                yield return (name, start, beats, opensBar);
            isChord &= !word.Contains(')');
            if (isChord)
                continue;
            start += beats;
            opensBar = false;
        }
    }

    /// <summary>Returns the frequency in hertz of a note such as "F#4".</summary>
    public static float Pitch(string name)
    {
        int octave = name[^1] - '0',
            step = Array.IndexOf(names, name[..^1]);
        if (step < 0)
            throw new FormatException($"There is no note \"{name}\"");
        return 440 * MathF.Pow(2, octave - 4 + (step - 9) / 12f);
    }
}
