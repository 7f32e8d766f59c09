namespace Corvane.Gui;

/// <summary>A tab at the left edge of a window.</summary>
public sealed class WindowTab : Tab
{
    readonly SideTab _look = new("question", "");

    public WindowTab()
    {
        text = new LText(_look.Label);
        icon = _look.Icon;
        _look.Object.Add(this);
    }

    protected override void UpdateView(bool useAnimation)
    {
        _look.IsChosen = state == State.active;
        icon!.InGrey(state == State.disabled);
    }
}
