using Cheats.Widgets;
using Corvane.Network;
using Corvane.Services;

namespace Cheats;

/// <summary>The panel of the developers' console that contains most cheats. Some screens and features have their own panels.</summary>
public sealed class RootCheats : Component, IDebugWidget
{
    /// <summary>One instance of each group of cheats. New classes are found automatically, and need a constructor without parameters.</summary>
    readonly BaseCheatWidget[] _cheatWidgets =
    [
        .. typeof(RootCheats).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(BaseCheatWidget)) && !type.IsAbstract)
            .Select(type => (BaseCheatWidget)Activator.CreateInstance(type)!)
            .OrderBy(widget => widget.Weight).ThenBy(widget => widget.GetType().Name, StringComparer.Ordinal),
    ];

    public bool DebugEnabled => AppVersion.App.IsCheats;

    public void DebugGUI(DebugGui gui)
    {
        if (Profile.current is not ClientProfile { initialized: true })
            return;
        foreach (var widget in _cheatWidgets)
            widget.Draw(gui);
        // QuestCheats is a static class, so it isn't one of the widgets.
        QuestCheats.DebugGUI(gui);
        gui.Toggle("Toggle is cheats", AppVersion.App.IsCheats, isOn =>
        {
            AppVersion.App.IsCheats = isOn;
            DebugView.SetActive(isOn);
        });
        // A change takes effect when the game next chooses a server.
        gui.Toggle("Toggle sandbox mode", AppVersion.IsSandbox, isOn => AppVersion.IsSandbox = isOn);
    }
}
