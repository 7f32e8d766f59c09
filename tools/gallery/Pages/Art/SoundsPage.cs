/*
 * Sorts the sound names into tunes, which start with the prefix, and all others. Tunes loop and
 * share one voice, which PlayTune, Start and OnDisable work on. Other sounds play once per click
 * through Play and aren't tracked.
 */
namespace Corvane.Gallery;

/// <summary>Plays every sound and tune.</summary>
[Template("Gallery/Art/Sounds")]
public sealed class SoundsPage : Page
{
    const string TunePrefix = "tune-";

    Voice _tune;

    public SoundsPage()
    {
        var sounds = ContentFiles.Sounds.ToLookup(name => name.StartsWith(TunePrefix, StringComparison.Ordinal));
        Add("Tunes: click again to stop", Line([.. sounds[true].Select(name => Button(name[TunePrefix.Length..], Tone.Honey, () => PlayTune(name)))]));
        var shelf = new Panel { With = [new Grid { CellSize = new(220, 84), Gap = new(10), Columns = 8 }] };
        // Recordings share the text before the first hyphen: "door-1" and "door-2" would give one
        // button, "door". A name without a hyphen forms its own group.
        foreach (var takes in sounds[false].GroupBy(name => name.Split('-')[0]))
            shelf.Object.AddChild(Button(takes.Key, Tone.Sky, () => Play([.. takes]).Forget()));
        Add("Sounds: if there are several recordings, each click plays a random one", shelf);
    }

    protected override void OnDisable() => _tune.Stop(.3f);

    static BlockButton Button(string text, Tone tone, Action clicked) => new(tone, text) { FontSize = 26, Clicked = clicked, Rect = { Size = new(210, 76) } };

    /// <summary>
    /// The upper limit of Next is exclusive, and a group has at least one name, so the index fits.
    /// </summary>
    static async Task Play(string[] takes) => App.Sound.Play(await App.Assets.LoadAsync<SoundClip>(takes[Random.Shared.Next(takes.Length)]));

    void PlayTune(string name)
    {
        // Read before Stop, which may change the answer.
        bool wasPlaying = _tune.IsPlaying;
        _tune.Stop(.3f);
        if (!wasPlaying)
            Start(name).Forget();
    }

    async Task Start(string name) => _tune = App.Sound.Play(await App.Assets.LoadAsync<SoundClip>(name), new() { Loops = true, FadeIn = .5f });
}
