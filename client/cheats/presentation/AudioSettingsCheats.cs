namespace Cheats.Widgets;

/// <summary>Changes the sound output: the number of speakers, the sample rate and the number of simultaneous sounds.</summary>
public sealed class AudioSettingsCheats() : BaseCheatWidget(weight: 20)
{
    /// <summary>The number of speakers in each mode: mono, stereo, quad, surround, 5.1 and 7.1. On the screen, the modes are numbered from 1.</summary>
    static readonly int[] SpeakerModes = [1, 2, 4, 5, 6, 8];

    static readonly int[] BufferSizes = [32, 64, 128, 256, 340, 480, 512, 1024, 2048, 4096, 8192];
    static readonly int[] Rates = [11025, 22050, 44100, 48000, 88200, 96000];
    static readonly int[] Voices = [1, 2, 4, 8, 16, 32, 50, 64, 100, 128, 256, 512];

    protected override void OnDraw(DebugGui gui)
    {
        if (!ExpandButton(gui, "Audio Device Settings"))
            return;
        var output = App.Sound.Output;
        SoundOutput? chosen = null;
        if (Choose(gui, "speakerMode", Array.IndexOf(SpeakerModes, output.Channels) + 1, [1, 2, 3, 4, 5, 6]) is { } mode)
            chosen = output with { Channels = SpeakerModes[mode - 1] };
        if (Choose(gui, "dspBufferSize", output.BufferSize, BufferSizes) is { } size)
            chosen = output with { BufferSize = size };
        if (Choose(gui, "sampleRate", output.Rate, Rates) is { } rate)
            chosen = output with { Rate = rate };
        if (Choose(gui, "RealVoices", output.HeardVoices, Voices) is { } heard)
            chosen = output with { HeardVoices = heard };
        if (Choose(gui, "numVirtualVoices", output.Voices, Voices) is { } voices)
            chosen = output with { Voices = voices };
        if (chosen != null)
            App.Sound.Reopen(chosen);
    }

    /// <summary>Draws a button for each possible value of a setting. Returns the value that was clicked, or null.</summary>
    static int? Choose(DebugGui gui, string name, int current, int[] values)
    {
        const int columns = 4;
        gui.Text($"{name}={current}");
        int pressed = -1;
        return gui.Choice("", ref pressed, [.. values.Select(value => value == current ? $"[{value}]" : $"{value}")], columns) ? values[pressed] : null;
    }
}
