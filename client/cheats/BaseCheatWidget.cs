using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>A block of the cheat panel, which changes one side of the game. Each class gets one object, found by itself.</summary>
/// <param name="title">The block folds under it. Without one it is always open.</param>
public abstract class BaseCheatWidget(string title = "")
{
    /// <summary>Of the labels that stand before fields.</summary>
    protected const float LabelWidth = 83;

    protected const float FieldWidth = 50;

    bool? _isOpen;

    /// <summary>Light ones come first.</summary>
    public virtual float Weight => 0;

    /// <summary>Outlives the game, so neither class nor namespace may be renamed.</summary>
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

    /// <summary>The console offers it again right at its top.</summary>
    protected void UpdateLastUsedWidget() => DebugView.LastWidget = Draw;
}
