namespace Corvane.Gui.Events;

/// <summary>The tab with the perks of the golden pass, drawn as paper lanterns. Active perks glow.</summary>
public sealed class SeasonPassPerksTab : SeasonPassBaseTab
{
    readonly SimpleList<SeasonPassPerkView, PerkViewData> _perksList;
    readonly SeasonPassPerkTooltip _tooltip = new();

    public SeasonPassPerksTab()
    {
        int index = 0;
        _perksList = new(() => new SeasonPassPerkView(index++)) { container = new Row { Gap = 66, Align = new(.5f, 1) }.In(Anchor.Fill) };
        Children = [_perksList, _tooltip];
    }

    public override SeasonPassScreen.TabType Type => SeasonPassScreen.TabType.Perks;

    public IEnumerable<SeasonPassPerkView> Perks => _perksList.Elements;

    public void ShowTooltip(SeasonPassPerkView card) => _tooltip.Show(card.Card.Rect, card.Data);

    public override void SetView(SeasonPassProgress progress, SeasonPassScreen.ScreenData? screenData, bool isTabUpdate)
    {
        var awards = progress.data.awardsData;
        var sections = awards.GetStageSectionMap();
        _perksList.SetData(
            from stage in Enumerable.Range(0, awards.awards.Length)
            let perk = awards.awards[stage].goldenAward.PerkOrNone
            where perk != null
            group new PerkViewData.StageData(stage, sections.GetValueOrDefault(stage)) by perk.itemId into stages
            let perk = GameData.As<PerkData>(stages.Key)!
            select new PerkViewData(perk, Modules.Perks.InstanceReadonly.GetState(perk), [.. stages]));
    }
}
