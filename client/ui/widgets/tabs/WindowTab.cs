namespace Corvane.Gui;

/// <summary>A tab at the left edge of a window. Its icon is grey while it is disabled.</summary>
public class WindowTab : Tab
{
    /// <summary>The visible part of the tab. It has a question mark until <see cref="Tab.SetData"/> sets the icon and the text.</summary>
    readonly SideTab _look = new("question", "");

    public WindowTab()
    {
        // Both are components of the same object, so that a click on the visible part also reaches the tab.
        _look.Object.Add(this);
        text = new LText(_look.Label);
        icon = _look.Icon;
    }

    protected override void UpdateView(bool useAnimation)
    {
        _look.IsChosen = state == State.active;
        _look.Icon.InGrey(state == State.disabled);
    }
}
