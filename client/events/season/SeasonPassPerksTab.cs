using Corvane.Modules;

namespace Corvane.Gui.Events;

/// <summary>The perks of the golden side as paper lanterns. Those that work glow.</summary>
public sealed class SeasonPassPerksTab : UIComponent
{
    readonly SimpleList<SeasonPassPerkView, PerkViewData> _perksList = new(() => new SeasonPassPerkView())
    {
        container = new Panel { With = [new Row { Gap = 66, Align = new(.5f, 1) }], Rect = { Anchor = Anchor.Fill, Margins = 0 } },
    };

    public SeasonPassPerksTab()
    {
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        Children = [_perksList];
    }

    public void SetView(SeasonPassProgress season)
    {
        var stages = season.data.awardsData.awards;
        _perksList.SetData(season.data.awardsData.GetPerksMaxLevelMap().Select((entry, place) =>
        {
            var (perk, maxLevel) = entry;
            int level = Perks.InstanceReadonly.GetState(perk)?.level ?? 0;
            int next = level >= maxLevel ? -1 : Enumerable.Range(0, stages.Length).Where(stage => perk.Equals(stages[stage].goldenAward.PerkOrNone)).ElementAtOrDefault(level);
            return new PerkViewData(perk, level, next, place);
        }));
    }
}
