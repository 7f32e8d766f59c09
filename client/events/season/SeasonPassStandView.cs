namespace Corvane.Gui.Events;

/// <summary>Advertises an important award of the season, with the number of the award's stage. A click shows the award in the list of stages.</summary>
public sealed class SeasonPassStandView : UIComponent
{
    const float Width = 262, Height = 230;

    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };

    /// <summary>Contains the models that the season's record defines for some awards. They replace the icon.</summary>
    readonly Panel _customViewRoot = new();

    /// <summary>The models that were already shown, by their ids. They are kept, so that none is loaded twice.</summary>
    readonly Dictionary<string, UIPrefabView> _customViewByRef = [];

    /// <summary>The icon of the section to which the stage belongs. Each section of the season has its own colour.</summary>
    readonly SeasonStageSectionIcon _sectionIcon = new(51);
    readonly Label _stageText = Lettering.Plain("", 30);
    readonly Pill _stagePanel;
    SeasonPassProgress.SearchAwardData? _awardData;

    public SeasonPassStandView()
    {
        Rect.Size = new(Width, Height);
        _stagePanel = new(48, _sectionIcon, _stageText);
        With = [new Button { Clicked = OnClickShow }, new TouchArea()];
        this.Add(_icon.Around(Width / 2, 110, 220, 220), _customViewRoot.Around(Width / 2, 110, 220, 220), _stagePanel.Around(Width - 64, 198));
    }

    public Action<SeasonPassProgress.SearchAwardData>? Clicked { get; init; }

    public void SetData(SeasonPassProgress season)
    {
        var award = season.GetStandAward();
        Object.Active = award != null;
        // Called whenever the season changes, but mostly with the same award.
        if (award == null || award.Equals(_awardData))
            return;
        _awardData = award;
        // Stage 0 is complete from the start of the season, so its number isn't shown.
        _stagePanel.Object.Active = award.index > 0;
        _stageText.Text = $"{award.index}";
        _sectionIcon.Section = season.data.awardsData.GetStageSectionMap().GetValueOrDefault(award.index);
        var model = season.data.awardsData.awards[award.index].goldenAward.stand.customView;
        bool hasModel = !model.IsNull();
        _icon.Object.Active = !hasModel;
        _customViewRoot.Object.Active = hasModel;
        if (hasModel)
            ShowModel(model);
        else
            _icon.Show(award.stack.GetIconSprite());
    }

    void ShowModel(AssetReferenceGameObject model)
    {
        foreach (var (guid, view) in _customViewByRef)
            view.Object.Active = guid == model.guid;
        if (_customViewByRef.ContainsKey(model.guid))
            return;
        var added = _customViewByRef[model.guid] = new UIPrefabView().In(Anchor.Fill);
        _customViewRoot.Add(added);
        added.Set(model);
    }

    void OnClickShow()
    {
        if (_awardData is { } award)
            Clicked?.Invoke(award);
    }
}
