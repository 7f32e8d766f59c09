using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>A button that opens two more buttons, which switch the music and the sounds. It is meant for the corner of a screen.</summary>
public sealed class SettingsView : UIComponent
{
    /// <summary>The distance between the buttons when they are open, in UI units.</summary>
    const float Step = 92;

    readonly Panel _switches;
    Tween? _slide;
    bool _opened;

    public SettingsView()
    {
        Rect.Size = new(72, 79);
        _switches = new() { Children = [SoundButton, MusicButton] };
        Children = [_switches, OpenButton];
        OpenButton.Clicked = () => Open(!_opened);
        SoundButton.Clicked = () => Change(musicOff: Status.InstanceReadonly.musicOff, soundOff: !Status.InstanceReadonly.soundOff).Forget();
        MusicButton.Clicked = () => Change(musicOff: !Status.InstanceReadonly.musicOff, soundOff: Status.InstanceReadonly.soundOff).Forget();
    }

    /// <summary>Shows or hides the other two buttons.</summary>
    public RoundButton OpenButton { get; } = new(Tone.Milk, "settings");

    public RoundButton SoundButton { get; } = new(Tone.Leaf, "sound");
    public RoundButton MusicButton { get; } = new(Tone.Leaf, "music");

    protected override void OnEnable()
    {
        Open(false);
        ShowMarks();
    }

    /// <summary>Slides the switches out from behind the main button, or back. When they are back, they are hidden.</summary>
    void Open(bool opened)
    {
        _opened = opened;
        _switches.Object.Active = true;
        _slide?.Kill();
        _slide = new Sequence(this).Join(Slide(SoundButton, row: 1)).Join(Slide(MusicButton, row: 2)).InRealTime()
            .OnEnd(_ => _switches.Object.Active = _opened);
    }

    Tween Slide(RoundButton button, int row) => button.Rect.SlideTo(new(0, _opened ? -row * Step : 0), .18f, Ease.OutCubic);

    void ShowMarks()
    {
        SoundButton.Tone = Status.InstanceReadonly.soundOff ? Tone.Off : Tone.Leaf;
        MusicButton.Tone = Status.InstanceReadonly.musicOff ? Tone.Off : Tone.Leaf;
    }

    async Task Change(bool musicOff, bool soundOff)
    {
        await new Status.UpdateSoundSettings { musicOff = musicOff, soundOff = soundOff };
        ShowMarks();
        SoundWorldComponent.Get()?.UpdateState();
    }
}
