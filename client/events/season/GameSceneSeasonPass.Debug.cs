using Corvane.Services;

namespace Corvane.Events;

// A developer panel that adds and removes the season's perks.
public sealed partial class GameSceneSeasonPass : IDebugWidget
{
    bool IDebugWidget.DebugEnabled => Module is { IsActive: true, progress: not null };

    void IDebugWidget.DebugGUI(DebugGui gui)
    {
        if (gui.Button("Perks"))
            DebugView.ShowGridWindow<PerksContext, GameItem>(new(), DrawPerk);
    }

    static void DrawPerk(DebugGui gui, string category, GameItem item, PerksContext context)
    {
        var perk = (PerkData)item;
        int level = Perks.InstanceReadonly.GetState(perk)?.level ?? 0;
        gui.Text(level > 0 ? $"Level {level}" : "None");
        if (level < context.MaxLevels[perk] && gui.Button("Add"))
            Send(new Cheat.AddPerk { perk = perk, source = context.Season.itemId }).Forget();
        if (level > 0 && gui.Button("Remove"))
            Send(new Cheat.RemovePerk { perk = perk }).Forget();

        static async Task Send(Cheat.CheatRequest request) => await request;
    }

    sealed class PerksContext : ItemsWindowContext
    {
        public PerksContext() => AddCategory("Perks", MaxLevels.Keys);

        public SeasonPassData Season { get; } = Module.progress!.data;

        public Dictionary<PerkData, int> MaxLevels { get; } = Module.progress!.data.awardsData.GetPerksMaxLevelMap();
    }
}
