namespace Corvane.Gui.Events;

/// <summary>The road with all its lamps.</summary>
public sealed class SeasonPassRewardsTab : UIComponent
{
    /// <summary>Between one lamp and the next, when several are lit.</summary>
    const float LightingTime = .6f;

    readonly SimpleList<SeasonPassStageAwardView, SeasonPassStageAwardView.StageAwardData> _list;

    public SeasonPassRewardsTab(Action<SeasonPassAwardView> clicked)
    {
        _list = new(() => new SeasonPassStageAwardView { SimpleView = { Clicked = clicked }, GoldenView = { Clicked = clicked } }) { container = new Panel { With = [new Row { FitsWidth = true, FitsHeight = true }] } };
        Scroll = new() { Horizontal = true, With = [new TouchArea()], Content = _list.container.Rect, Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        Children = [Scroll];
    }

    public ScrollView Scroll { get; }

    /// <summary>Who lights the lamps.</summary>
    public Sprite? Person { get; set; }

    /// <summary>The last lamp that burns for the player's eye.</summary>
    public int LitStage { get; private set; }

    public SeasonPassAwardView GetAwardView(int stage, bool isGold) => isGold ? _list.GetElement(stage).GoldenView : _list.GetElement(stage).SimpleView;

    /// <param name="season">The season that runs.</param>
    /// <param name="litStage">Lamps up to there burn. The others, lit or not, are still to be shown.</param>
    public void SetView(SeasonPassProgress season, int litStage)
    {
        LitStage = litStage;
        var awards = season.data.awardsData;
        var sections = awards.GetStageSectionMap();
        var (next, points) = SeasonPassMainProgress.GetStageState(season);
        _list.SetData(awards.awards.Select((pack, stage) =>
        {
            bool isLast = stage == awards.awards.Length - 1, isCurrent = stage == litStage && !isLast;
            int cost = awards.GetTotalPoints(stage + 1);
            float wire = stage < litStage ? 1 : isCurrent && next == stage + 1 && cost > 0 ? points / (float)cost : 0;
            return new SeasonPassStageAwardView.StageAwardData(
                SeasonPassAwardView.AwardItemBaseData.Create(season, stage, isGold: false, litStage), SeasonPassAwardView.AwardItemBaseData.Create(season, stage, isGold: true, litStage),
                stage, sections.GetValueOrDefault(stage), stage <= litStage, isCurrent, wire, Math.Max(cost - (next == stage + 1 ? points : 0), 0), isLast);
        }));
        if (Person != null)
            foreach (var view in _list.Elements)
                view.Person = Person;
    }

    /// <summary>Brings the first award that can be taken into view, or the lamp that burns last.</summary>
    public void ScrollToReady(SeasonPassProgress season) => _list.ScrollTo(season.GetAvailableAwards().Select(award => award.index).FirstOrDefault(Math.Max(LitStage, 0)));

    /// <summary>Lights the lamps that the player hasn't seen burn yet, one after the other.</summary>
    public async Task PlayStageChange(SeasonPassProgress season)
    {
        while (LitStage < season.lastCompletedStage && !IsDestroyed)
        {
            SetView(season, LitStage + 1);
            _list.ScrollTo(LitStage);
            SoundConfig.C.levelup.PlayOnceInUI();
            Shell.DropSystem.GetPunchTween(_list.GetElement(LitStage).Object);
            await LightingTime;
        }
    }

    /// <summary>Brings an award into view and draws the eye to it.</summary>
    public async Task ShowAward(int stage, bool isGold)
    {
        if (stage < 0 || stage >= _list.itemsCount)
            return;
        _list.ScrollTo(stage);
        await .4f;
        if (!IsDestroyed)
            Shell.DropSystem.GetPunchTween(GetAwardView(stage, isGold).Object, 1.1f);
    }
}
