/*
 * Turns the season's award data into one lantern per perk and explains a clicked lantern in a
 * single shared tooltip. SetView combines each perk with its current state and its stages, the
 * list fills the row with views, and their clicks come back to ShowTooltip.
 */
namespace Corvane.Gui.Events;

/// <summary>The tab with the perks of the golden pass, drawn as paper lanterns. Active perks glow.</summary>
public sealed class SeasonPassPerksTab : SeasonPassBaseTab
{
    readonly Row _lanterns = new Row { Gap = 66, Align = new(.5f, 1) }.In(Anchor.Fill);
    readonly SimpleList<SeasonPassPerkView, PerkViewData> _perksList;
    readonly SeasonPassPerkTooltip _tooltip = new();

    public SeasonPassPerksTab()
    {
        // The row's child count at the moment of creation serves as the index, so colour and
        // height follow from how many lanterns already hang there.
        _perksList = new(() => new SeasonPassPerkView(index: _lanterns.Children.Count, clicked: ShowTooltip)) { container = _lanterns };
        Children = [_lanterns, _tooltip];
    }

    public override SeasonPassScreen.TabType Type => SeasonPassScreen.TabType.Perks;

    public IEnumerable<SeasonPassPerkView> Perks => _perksList.Elements;

    /// <summary>
    /// Points at the card, because the view itself is 780 high and mostly empty.
    /// </summary>
    public void ShowTooltip(SeasonPassPerkView card) => _tooltip.Show(card.Card.Rect, card.Data);

    public override void SetView(SeasonPassProgress progress, SeasonPassScreen.ScreenData? screenData, bool isTabUpdate)
    {
        var awards = progress.data.awardsData;
        var sections = awards.GetStageSectionMap();
        var perks = awards.GetPerksMaxLevelMap().Keys;
        // Stages come in ascending order: a perk in the golden awards of stages 2 and 7 gets two
        // entries, 2 first.
        _perksList.SetData(perks.Select(perk => new PerkViewData(perk, Modules.Perks.InstanceReadonly.GetState(perk), GetStages(perk))));

        // Returns the stages that give the perk. Each of them raises its level by one.
        PerkViewData.StageData[] GetStages(PerkData perk) =>
        [
            .. from stage in Enumerable.Range(0, awards.awards.Length)
            where perk.Equals(awards.awards[stage].goldenAward.PerkOrNone)
            select new PerkViewData.StageData(stage, sections.GetValueOrDefault(stage))
        ];
    }
}
