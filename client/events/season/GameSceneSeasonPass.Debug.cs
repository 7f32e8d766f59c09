/*
 * Adds a debug button that opens a grid of the perks in the season's awards, where cheats change
 * the player's level.
 */
using Corvane.Services;

namespace Corvane.Events;

// A developer panel that adds and removes the season's perks.
public sealed partial class GameSceneSeasonPass : IDebugWidget
{
    /// <summary>
    /// DebugGUI relies on this condition, because it reads progress without a null check.
    /// </summary>
    bool IDebugWidget.DebugEnabled => Module is { IsActive: true, progress: not null };

    void IDebugWidget.DebugGUI(DebugGui gui)
    {
        if (gui.Button("Perks"))
            ShowPerks(Module.progress!.data);
    }

    static void ShowPerks(SeasonPassData season)
    {
        var maxLevels = season.awardsData.GetPerksMaxLevelMap();
        DebugView.ShowGridWindow<PerksContext, GameItem>(new(maxLevels.Keys), (gui, _, item, _) =>
        {
            // The cast holds because PerksContext adds only PerkData.
            var perk = (PerkData)item;
            // A perk without state counts as level 0. With a maximum of 3, level 3 offers only
            // Remove.
            int level = Perks.InstanceReadonly.GetState(perk)?.level ?? 0;
            gui.Text(level > 0 ? $"Level {level}" : "None");
            if (level < maxLevels[perk] && gui.Button("Add"))
                new Cheat.AddPerk { perk = perk, source = season.itemId }.Run();
            if (level > 0 && gui.Button("Remove"))
                new Cheat.RemovePerk { perk = perk }.Run();
        });
    }

    sealed class PerksContext : ItemsWindowContext
    {
        public PerksContext(IEnumerable<PerkData> perks) => AddCategory("Perks", perks);
    }
}
