using System.Globalization;
using System.Text.Json;
using Engine.Formats;

namespace Corvane.Bake.Sounds;

/// <summary>Creates the game's list of sounds from <c>content/sounds.txt</c>.</summary>
sealed class SoundListStep : IBakeStep
{
    const string List = "content/sounds.txt";

    /// <summary>The start of the names of citizens' sounds, such as <c>citizenSounds.Female</c>. Other names are fields of <c>SoundConfig</c>.</summary>
    const string People = "citizenSounds.";

    /// <summary>The range of pitches for most sounds. It makes repeated sounds slightly different, but keeps them in tune with the music.</summary>
    static readonly (float From, float To) UsualPitch = (.985f, 1.015f);

    public string Name => "list of sounds";
    public IReadOnlyList<string> Code => ["tools/bake/Sounds/SoundListStep.cs", "shared/assets"];
    public IReadOnlyList<string> Inputs => [List];

    public void Run(StepOutput output)
    {
        var sounds = new Dictionary<string, SoundData>();
        foreach (var (source, words) in TextTable.Read(output.Source(List)))
            try
            {
                if (words.Length < 2 || !output.HasArt(words[1] + SoundFile.Ending))
                    throw new FormatException($"There is no sound '{words.ElementAtOrDefault(1)}'.");
                if (!sounds.TryAdd(words[0], Read(words)))
                    throw new FormatException($"'{words[0]}' already has a sound.");
            }
            catch (FormatException exception)
            {
                output.Report.Error(source, exception.Message);
            }
        // The serializer writes only the fields of the declared type, and SoundData has no fade time. With "object", it writes all fields.
        var data = sounds.Where(sound => !sound.Key.StartsWith(People, StringComparison.Ordinal))
            .ToDictionary(sound => sound.Key, sound => (object)sound.Value);
        data["citizenSounds"] = sounds.Where(sound => sound.Key.StartsWith(People, StringComparison.Ordinal))
            .Select(sound => new { citizenType = sound.Key[People.Length..], happy = sound.Value })
            .ToArray();
        var list = new { @class = "SoundConfig", data };
        output.Write("Singletons/SoundConfig.data.json", stream => JsonSerializer.Serialize(stream, list, new JsonSerializerOptions { IncludeFields = true }));
    }

    static SoundData Read(string[] words)
    {
        (float From, float To) volume = (1, 1), pitch = UsualPitch;
        float? fade = null, distance = null;
        foreach (string option in words.Skip(2))
            switch (option.Split('='))
            {
                case ["volume", var range]:
                    volume = ReadRange(range);
                    break;
                case ["pitch", var range]:
                    pitch = ReadRange(range);
                    break;
                case ["fade", var seconds]:
                    fade = ReadNumber(seconds);
                    break;
                case ["distance", var cells]:
                    distance = ReadNumber(cells);
                    break;
                default:
                    throw new FormatException($"There is no option '{option}', only volume=, pitch=, fade= and distance=.");
            }
        var sound = fade is { } time ? new FadeSoundData { fadeTime = time } : new SoundData();
        sound.asset.guid = words[1];
        sound.distance = distance ?? sound.distance;
        (sound.minVolume, sound.maxVolume) = volume;
        (sound.minPitch, sound.maxPitch) = pitch;
        return sound;
    }

    /// <summary>Reads a range such as <c>.9-1.1</c>, or a single number.</summary>
    static (float, float) ReadRange(string text)
    {
        string[] ends = text.Split('-');
        return (ReadNumber(ends[0]), ReadNumber(ends[^1]));
    }

    static float ReadNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
