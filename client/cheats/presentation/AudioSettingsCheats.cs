namespace Cheats.Widgets;

/// <summary>Tries the game on other loudspeakers and with fewer sounds at once.</summary>
public sealed class AudioSettingsCheats : BaseCheatWidget
{
    /// <summary>Loudspeakers of each mode: one, stereo, quad, surround, 5.1, 7.1. Modes are counted from 1.</summary>
    static readonly int[] SpeakerModes = [1, 2, 4, 5, 6, 8];

    static readonly int[] BufferSizes = [32, 64, 128, 256, 340, 480, 512, 1024, 2048, 4096, 8192];
    static readonly int[] Rates = [11025, 22050, 44100, 48000, 88200, 96000];
    static readonly int[] Voices = [1, 2, 4, 8, 16, 32, 50, 64, 100, 128, 256, 512];

    bool _isOpen;

    public override float Weight => 20;

    protected override void OnDraw(DebugGui gui)
    {
        if (gui.Button("Audio Device Settings"))
            _isOpen = !_isOpen;
        if (!_isOpen)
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

    /// <returns>What was pressed.</returns>
    static int? Choose(DebugGui gui, string name, int current, int[] values)
    {
        const int columns = 4;
        gui.Text($"{name}={current}");
        int pressed = -1;
        return gui.Choice("", ref pressed, [.. values.Select(value => value == current ? $"[{value}]" : $"{value}")], columns) ? values[pressed] : null;
    }
}
