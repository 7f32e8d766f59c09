namespace Corvane.Gui.Events;

/// <summary>Shows what a task still needs and how many points it gives. The button takes the player to the place where the task can be done.</summary>
public sealed class SeasonPassTaskTooltip : TooltipBase
{
    static readonly Lkey<LString, LString> Missing = "[0]: [1] more";
    static readonly Lkey<LString, LString, LString> MissingOf = "[0]: [1], [2] more";
    static readonly Lkey ShowMe = "Show me";

    readonly Label _header = Lettering.Sentence("", 30).WrappedAt(420);
    readonly ItemStackView _reward = new(64);
    SeasonPassQuestView? _questView;

    public SeasonPassTaskTooltip()
    {
        position = TooltipPosition.LeftOrRight;
        _header.Font = Fonts.Title;
        ShowButton = new BlockButton(Tone.Sky, radius: 20) { FontSize = 30, IgnoresDoubleClicks = true, Clicked = ShowBuilding }.Localized(ShowMe);
        Bubble.Add(new Column
        {
            Gap = 12,
            Align = new(.5f),
            FitsWidth = true,
            FitsHeight = true,
            Children = [_header, _reward, ShowButton.Sized(260, 72)]
        });
    }

    public BlockButton ShowButton { get; }

    /// <summary>Opens the tooltip for a task. Does nothing if the task is finished.</summary>
    public void ShowTooltip(SeasonPassQuestView card)
    {
        if (card.data is not { questProgress: { CanComplete: false } progress } shown)
            return;
        var quest = shown.questData;
        _questView = card;
        float missing = progress.GetTargetValue() - progress.GetProgress();
        var left = (LString)$"<color=#{Tone.Sky.Lip.ToHex()}>{missing:0.#}</color>";
        _header.Localized(shown.GetItem() is { } item ? MissingOf[quest.caption, item.caption, left] : Missing[quest.caption, left]);
        // Tasks of a season give only points.
        _reward.SetData(quest.awards.FirstOrDefault());
        Show(card.Card, changeEvent: null);
    }

    void ShowBuilding()
    {
        Close();
        _questView?.ShowBuilding().Forget();
    }
}
