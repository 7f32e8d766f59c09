using Engine.Formats;

namespace Corvane.Bake.Sounds;

/// <summary>Synthesises all sounds and tunes.</summary>
sealed class SoundStep : IBakeStep
{
    public string Name => "sounds";
    public IReadOnlyList<string> Code => ["tools/bake/Sounds", "engine/Assets/Formats/SoundFile.cs"];
    public IReadOnlyList<string> Inputs => ["content/tunes"];

    public void Run(StepOutput output)
    {
        var effects = Effects.All.Select(effect => (effect.Name, Key: effect.Name, Make: (Func<Recording>)(() => Play(effect))));
        var tunes = Directory.EnumerateFiles(output.Source("content/tunes"), "*.txt").Select(path =>
        {
            var tune = Tune.Read(path, output.Report);
            return (Name: "tune-" + Path.GetFileNameWithoutExtension(path), Key: File.ReadAllText(path), Make: (Func<Recording>)(() => Band.Play(tune)));
        });
        // The long ones first, so that none is left over at the end.
        Parallel.ForEach(tunes.Concat(effects).ToList(), sound => output.Write(sound.Name + SoundFile.Ending, output.Cached(sound.Key, () =>
        {
            var stream = new MemoryStream();
            SoundFile.Write(stream, sound.Make());
            return stream.ToArray();
        })));
    }

    static Recording Play(Effect effect)
    {
        var track = new Track(effect.Seconds, effect.Loops);
        effect.Play(track);
        if (effect.Room > 0)
            track.AddRoom(effect.Room);
        return track.Finish(effect.Peak);
    }
}
