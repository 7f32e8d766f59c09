/*
 * Lists each take of each effect and each tune file as a name, a cache key and a function that
 * makes the recording, then writes them in parallel. The synthesis itself runs only within the
 * callback passed to the cache.
 */
using Engine.Formats;

namespace Corvane.Bake.Sounds;

/// <summary>Synthesises all sounds and tunes.</summary>
sealed class SoundStep : IBakeStep
{
    public string Name => "sounds";
    public IReadOnlyList<string> Code => ["tools/bake/Sounds", "engine/Assets/Formats/SoundFile.cs"];
    public IReadOnlyList<string> Inputs => ["content/tunes"];
    public int Effort => 24;

    public void Run(StepOutput output)
    {
        // If there are several recordings, such as "tap", "tap-2" and "tap-3", the game chooses one at random each time.
        var effects = Effects.All.SelectMany(effect => Enumerable.Range(0, effect.Takes).Select(take =>
        {
            // The first take keeps the plain name and numbering goes on from 2, so take 1 of "tap"
            // becomes "tap-2".
            string name = take == 0 ? effect.Name : $"{effect.Name}-{take + 1}";
            return (Name: name, Key: name, Make: (Func<Recording>)(() => effect.Record(take)));
        }));
        var tunes = Directory.EnumerateFiles(output.Source("content/tunes"), "*.txt").Select(path =>
        {
            var tune = Tune.Read(path, output.Report);
            // The key is the tune's whole text, so an edit changes it, whereas an effect's key is
            // only its name.
            return (Name: "tune-" + Path.GetFileNameWithoutExtension(path), Key: File.ReadAllText(path), Make: (Func<Recording>)(() => Band.Play(tune)));
        });
        // ToList runs the lazy queries first, so tunes are read and their errors reported one
        // after another, before the parallel work starts.
        Parallel.ForEach(tunes.Concat(effects).ToList(), sound => output.Write(sound.Name + SoundFile.Ending, output.Cached(sound.Key, () =>
        {
            var stream = new MemoryStream();
            SoundFile.Write(stream, sound.Make());
            return stream.ToArray();
        })));
    }
}
