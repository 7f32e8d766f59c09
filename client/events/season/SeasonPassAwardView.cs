namespace Corvane.Gui.Events;

/// <summary>An award of a stage: the free one or, in the subclass, the golden one. A click takes it, or explains it if it can't be taken.</summary>
/// <remarks>To animate a change, the season's screen first shows an earlier <see cref="State"/> than the real one in <see cref="AwardData"/>.</remarks>
public class SeasonPassAwardView : UIComponent, IDataView<SeasonPassRewardsTab.AwardItemBaseData>
{
    protected const float Side = 156;

    static readonly Lkey Take = "Take";

    readonly ShapeImage _card = new();
    readonly Image _picture = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _count = Lettering.Outlined("", 32);
    readonly UIComponent _taken = Badge.Check(24);

    public SeasonPassAwardView()
    {
        Rect.Size = new(Side);
        TakeButton = new BlockButton(Tone.Leaf, radius: 22) { FontSize = 32, IgnoresDoubleClicks = true, Clicked = OnClick }.Localized(Take);
        With = [_card, new Button { Clicked = OnClick }];
        // The button hangs over the lower edge.
        Children = [_picture, _count.On(Anchor.Bottom, y: 32), _taken.On(Anchor.TopRight, 14, 14), TakeButton.Sized(148, 66).On(Anchor.Bottom, y: -26)];
    }

    public enum AwardItemState
    {
        /// <summary>The player hasn't reached the award's stage.</summary>
        NotAvailable = 0,

        Ready = 1,
        Taken = 2,

        /// <summary>The award needs the golden pass, which the player doesn't have.</summary>
        Locked = 3,
    }

    public BlockButton TakeButton { get; }

    public SeasonPassRewardsTab.AwardItemBaseData AwardData { get; private set; } = null!;

    /// <summary>The state that the view shows.</summary>
    public AwardItemState State { get; private set; }

    public bool IsPerk => AwardData is SeasonPassRewardsTab.AwardPerkData;

    /// <summary>Whether the award is really ready or taken, even if the view still shows an earlier state.</summary>
    public bool Completed => AwardData.state is AwardItemState.Ready or AwardItemState.Taken;

    /// <summary>Whether the player can take the award now. Perks are active automatically, so they are never taken.</summary>
    public bool CanTakeAward => !IsPerk && State == AwardItemState.Ready;

    protected virtual bool IsGolden => false;

    /// <summary>Shows an award in its real state. Called often with the same award, so the picture is loaded only if the award has changed.</summary>
    public void SetData(SeasonPassRewardsTab.AwardItemBaseData data)
    {
        // The state doesn't matter here, because SetState shows it.
        bool isSameAward = AwardData != null && AwardData with { state = data.state } == data;
        AwardData = data;
        if (!isSameAward)
        {
            _count.Localized(data.Text);
            // The picture is smaller if there is a text below it.
            var (size, y) = data.Text == null ? (150, 6) : (118, 14);
            _picture.Sized(size, size).On(Anchor.Center, y: y);
            ShowPicture(data).Forget();
        }
        SetState(data.state);
    }

    public virtual void SetState(AwardItemState state)
    {
        State = state;
        bool isTaken = state == AwardItemState.Taken;
        var tone = IsGolden ? SeasonPassAwardGoldenView.Gold : Palette.Card;
        _card.Shape = new BlockShape(isTaken ? Tone.Off : tone, 26, 7);
        _picture.Color = Color.White.Fade(isTaken ? .5f : 1);
        _taken.Object.Active = isTaken;
        TakeButton.Object.Active = CanTakeAward;
    }

    /// <summary>Animates the view after its award has become available.</summary>
    public Tween PlayGet() => (CanTakeAward ? TakeButton : (UIComponent)this).Pop();

    async Task ShowPicture(SeasonPassRewardsTab.AwardItemBaseData data)
    {
        var loading = data.GetSprite();
        // The picture of the previous award mustn't stay while another one is loading.
        if (!loading.IsCompleted)
            _picture.Show(null);
        var sprite = await loading;
        // While the picture was loading, the view may have got another award.
        if (AwardData == data)
            _picture.Alive()?.Show(sprite);
    }

    void OnClick()
    {
        if (CanTakeAward && AwardData is SeasonPassRewardsTab.AwardStackData award)
            SeasonPassAwardTaking.TakeAward(award, Object.GetAbove<SeasonPassScreen>()!).Forget();
        else
            Object.GetAbove<SeasonPassRewardsTab>()?.ShowTooltip(Rect, AwardData);
    }
}
