using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>The base class of cheat groups. Each group changes a part of the game. The console finds these classes automatically.</summary>
/// <param name="title">The title, which opens and closes the group. A group without a title is always open.</param>
/// <param name="weight">Determines the position of the group. Groups with a lower weight come first.</param>
public abstract class BaseCheatWidget(string title = "", float weight = 0)
{
    protected const float LabelWidth = 83, FieldWidth = 50;

    bool? _isOpen;
    bool _isExpanded;

    public float Weight => weight;

    /// <summary>The name of the setting that stores whether the group is open. If the class or its namespace is renamed, the setting is lost.</summary>
    string LocalStorageKey => GetType().FullName!;

    public void Draw(DebugGui gui)
    {
        using var block = gui.Group();
        if (title != "")
        {
            bool isOpen = _isOpen ??= App.Platform.Settings.GetInt(LocalStorageKey, otherwise: 1) == 1;
            if (gui.Toggle(title, ref isOpen))
                App.Platform.Settings.Set(LocalStorageKey, isOpen ? 1 : 0);
            _isOpen = isOpen;
            if (!isOpen)
                return;
        }
        using (gui.Group())
            OnDraw(gui);
    }

    protected abstract void OnDraw(DebugGui gui);

    /// <summary>Draws the button of a cheat, and returns whether it was clicked. A click also calls <see cref="UpdateLastUsedWidget"/>.</summary>
    protected bool CheatButton(DebugGui gui, string text)
    {
        bool isClicked = gui.Button(text);
        if (isClicked)
            UpdateLastUsedWidget();
        return isClicked;
    }

    /// <summary>Draws a button that shows or hides the rest of the group. Returns whether the rest is visible, which it isn't at first.</summary>
    protected bool ExpandButton(DebugGui gui, string text)
    {
        if (gui.Button(text))
            _isExpanded = !_isExpanded;
        return _isExpanded;
    }

    /// <summary>Draws a row with a field for a number, a button that sets the number, and buttons that increase it.</summary>
    /// <param name="typed">The number that the developer has typed but not applied yet. While it is null, the field shows the current one.</param>
    protected void DrawNumber(DebugGui gui, string label, ref int? typed, int current, int[] steps, Func<int, Task> set)
    {
        using var row = gui.BeginHorizontalWithLabel(label, LabelWidth);
        int target = gui.IntField(typed ?? current, FieldWidth);
        typed = target == current ? null : target;
        if (CheatButton(gui, "Set"))
            set(target).Forget();
        foreach (int step in steps)
            if (CheatButton(gui, $"+{step}"))
                set(current + step).Forget();
    }

    /// <summary>Shows this group at the top when the console next opens. <see cref="CheatButton"/> calls this after a click.</summary>
    protected void UpdateLastUsedWidget() => DebugView.LastWidget = Draw;
}
