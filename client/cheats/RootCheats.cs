using Cheats.Widgets;
using Corvane.Network;
using Corvane.Services;

namespace Cheats;

/// <summary>The panel of the developers' console that contains all cheats.</summary>
public sealed class RootCheats : Component, IDebugWidget
{
    /// <summary>All groups of cheats, sorted by weight and then by name.</summary>
    readonly BaseCheatWidget[] _cheatWidgets =
    [
        .. typeof(RootCheats).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(BaseCheatWidget)) && !type.IsAbstract)
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .Select(type => (BaseCheatWidget)Activator.CreateInstance(type)!)
            .OrderBy(widget => widget.Weight),
    ];

    public bool DebugEnabled => AppVersion.App.IsCheats;

    public void DebugGUI(DebugGui gui)
    {
        if (Profile.current is not ClientProfile { initialized: true })
            return;
        foreach (var widget in _cheatWidgets)
            widget.Draw(gui);
        QuestCheats.DebugGUI(gui);
        bool isCheats = AppVersion.App.IsCheats;
        if (gui.Toggle("Toggle is cheats", ref isCheats))
        {
            AppVersion.App.IsCheats = isCheats;
            DebugView.SetActive(isCheats);
        }
        bool isSandbox = AppVersion.IsSandbox;
        if (gui.Toggle("Toggle sandbox mode", ref isSandbox))
            AppVersion.IsSandbox = isSandbox;
    }
}
