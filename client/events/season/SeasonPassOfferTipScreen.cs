namespace Corvane.Gui.Events;

/// <summary>Shows the awards that an offer of the season would unlock. The result is true if the player accepts the offer.</summary>
/// <remarks>Points that the player already has aren't counted.</remarks>
public sealed class SeasonPassOfferTipScreen : PopupScreen, IScreenSetup<PromoView.Data>
{
    const float TextWidth = 800;

    static readonly Lkey AtOnce = "Yours straight away:";
    static readonly Lkey TakeIt = "I'd like that";

    readonly Figure _character = new(App.Assets.Get<Sprite>("victoria"), 600);
    readonly SeasonPassGoldenRow _awards = new(AtOnce, TextWidth);

    public SeasonPassOfferTipScreen() : base(title: null, 1280, 700)
    {
        var description = Lettering.Sentence("", 32);
        BuyButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 42, Clicked = () => CloseWithResult(true) }.Localized(TakeIt);
        var offer = new Panel
        {
            Children =
            [
                new Column { Gap = 22, Children = [description.Sized(TextWidth, 140), _awards] }.In(Anchor.Fill),
                BuyButton.Sized(420, 104).In(Anchor.Bottom)
            ]
        };
        Content.Add(
            _character.In(Anchor.BottomLeft, new(-100, 0, 0, 10)),
            offer.In(Anchor.Fill, new(400, 70, 52, 42)),
            new PromoHeaderRenderer(Popup.Board, description));
    }

    /// <summary>The button that accepts the offer. The store then asks for the payment.</summary>
    public BlockButton BuyButton { get; }

    public IEnumerable<SeasonPassRewardsTab.AwardItemBaseData> Awards => _awards.Awards;

    public async Task Setup(PromoView.Data data)
    {
        var offer = (SeasonPassBankOfferPromoData)data.promo!.Data;
        foreach (var renderer in Object.AllBelow<IPromoRenderer>(inactive: true))
            renderer.Setup(data).Forget();
        _awards.SetData([.. GetAwards(offer)]);
        if (offer.seasonPassData?.character is { full: var figure } && !figure.IsNull())
            _character.Person = await App.Assets.LoadAsync<Sprite>(figure.guid);
    }

    /// <summary>Returns the awards that the offer unlocks. Its points complete stages, and a golden pass gives the golden awards of completed ones.</summary>
    static IEnumerable<SeasonPassRewardsTab.AwardItemBaseData> GetAwards(SeasonPassBankOfferPromoData offer)
    {
        if (SeasonPass.InstanceReadonly.progress is not { } season)
            return [];
        ItemStack[] items = [.. offer.Items.Select(part => part.item)];
        // An offer without points has no such stack. Its amount is then 0, so no new stage is completed.
        var points = items.LastOrDefault(stack => stack.itemId == season.data.pointsItem.itemId);
        bool hasPass = items.Any(stack => stack.itemId == season.data.goldenPassItem.itemId);
        var completed = SeasonPassRewardsTab.StageAwardData.GetAll(season).Take(season.GetStageAtPoints(points.amount) + 1).ToArray();
        var newStages = completed.Skip(season.lastCompletedStage + 1);
        return (hasPass ? completed : []).Select(stage => stage.goldenAward).Concat(newStages.Select(stage => stage.simpleAward));
    }
}
