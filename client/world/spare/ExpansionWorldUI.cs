using Corvane.Gui;

namespace Corvane.World;

/// <summary>A few words over a place of the world, or the time until they are true: <c>new ExpansionWorldUI(entity.ui.AddProtoGui(height))</c>.</summary>
public sealed class ExpansionWorldUI
{
    readonly ProtoGui _gui;
    readonly DisplayTimer _timer;
    readonly LText _label;
    LString? _labelAfter;

    /// <param name="gui">It fills it, and takes it away in the end.</param>
    public ExpansionWorldUI(ProtoGui gui)
    {
        _gui = gui;
        gui.EnableRaycast(false);
        gui.PanelBackground();
        _label = gui.Text(size: 24).value!;
        _timer = gui.Timer(null, _label);
        _timer.onTimer = TimerOnOnTimer;
    }

    public void SetText(LString label)
    {
        _timer.StopAt(default);
        _label.text = label;
    }

    /// <param name="range">What is counted down.</param>
    /// <param name="labelAfter">Shown when it is over.</param>
    public void SetTimes(TimeRange range, LString labelAfter)
    {
        if (range.passed)
        {
            SetText(labelAfter);
            return;
        }
        _labelAfter = labelAfter;
        _timer.range = range;
    }

    public void Die() => _gui.Destroy();

    void TimerOnOnTimer() => SetText(_labelAfter!);
}
