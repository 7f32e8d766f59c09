using Corvane.Gui;

namespace Corvane.World;

/// <summary>Shows a text above a point of the world, or a countdown and then a text: <c>new ExpansionWorldUI(entity.ui.AddProtoGui(height))</c>.</summary>
public sealed class ExpansionWorldUI
{
    readonly ProtoGui _gui;
    readonly DisplayTimer _timer;
    readonly LText _label;
    LString _labelAfter = LString.Empty;

    /// <param name="gui">An empty panel. It is filled here, and destroyed by <see cref="Die"/>.</param>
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
        // An empty time range ends a countdown for good. After Stop, it would continue when the object is shown again.
        _timer.StopAt(default);
        _label.text = label;
    }

    /// <summary>Shows a countdown, and another text when the time is over.</summary>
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

    void TimerOnOnTimer() => SetText(_labelAfter);
}
