using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>Simulates a slow server, which delays each of its responses.</summary>
public sealed class ServerFreezeCheats() : BaseCheatWidget(weight: 6)
{
    const float MaxSeconds = 5;

    /// <summary>The delay that the developer has selected but not applied yet, in seconds. Otherwise null.</summary>
    float? _delay;

    protected override void OnDraw(DebugGui gui)
    {
        float delay = _delay ?? Cheat.InstanceReadonly.debugDelay / 1000f;
        using var row = gui.BeginHorizontalWithLabel("Server Delay", LabelWidth);
        using (gui.Width(FieldWidth * 2))
            if (gui.Slider("", ref delay, 0, MaxSeconds))
                _delay = delay;
        if (CheatButton(gui, "Set"))
            Apply(delay).Forget();
    }

    async Task Apply(float delay)
    {
        await new Cheat.SetResponseDelay { delay = delay };
        _delay = null;
    }
}
