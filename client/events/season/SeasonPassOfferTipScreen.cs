namespace Corvane.Gui.Events;

/// <summary>Shows the awards that an offer of the season would unlock. The result is true if the player accepts the offer.</summary>
public sealed class SeasonPassOfferTipScreen : PopupScreen, IScreenSetup<PromoView.Data>
{
    /// <summary>The width of the texts and awards, and of the space for the character to the left of them.</summary>
    const float TextWidth = 800, CharacterWidth = 400;

    static readonly Lkey AtOnce = "Yours straight away:";
    static readonly Lkey TakeIt = "I'd like that";

    /// <summary>The season's character. Each season must have one, so this picture is only visible if the record is incomplete.</summary>
    readonly Figure _character = new(App.Assets.Get<Sprite>("victoria"), 600);

    readonly Label _description = Lettering.Sentence("", 32);
    readonly SeasonPassGoldenRow _awards = new(AtOnce, TextWidth);

    public SeasonPassOfferTipScreen() : base(title: null, 1280, 700)
    {
        BuyButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 42, Clicked = () => CloseWithResult(true) }.Localized(TakeIt);
        var contents = new Column { Gap = 22, Children = [_description.Sized(TextWidth, 140), _awards] };
        var offer = new Panel { Children = [contents.In(Anchor.Fill), BuyButton.Sized(420, 104).In(Anchor.Bottom)] };
        Content.Add(_character.In(Anchor.BottomLeft, new(-100, 0, 0, 10)), offer.In(Anchor.Fill, new(CharacterWidth, 70, 52, 42)));
    }

    /// <summary>The button that accepts the offer. The store then asks for the payment.</summary>
    public BlockButton BuyButton { get; }

    public IEnumerable<SeasonPassRewardsTab.AwardItemBaseData> Awards => _awards.Awards;

    public async Task Setup(PromoView.Data data)
    {
        var offer = (SeasonPassBankOfferPromoData)data.promo!.Data;
        Popup.Board.Localized(offer.caption);
        _description.Localized(offer.description);
        _awards.SetData(GetAwards(offer));
        if (offer.seasonPassData?.character is { full: var figure } && !figure.IsNull())
            _character.Person = await App.Assets.LoadAsync<Sprite>(figure.guid);
    }

    /// <summary>Returns the awards that the offer unlocks with its points and its golden pass. Ignores the points that the player already has.</summary>
    static SeasonPassRewardsTab.AwardItemBaseData[] GetAwards(SeasonPassBankOfferPromoData offer)
    {
        if (SeasonPass.InstanceReadonly.progress is not { } season)
            return [];
        ItemStack[] items = [.. offer.Items.Select(part => part.item)];
        bool hasPass = items.Any(stack => stack.itemId == season.data.goldenPassItem.itemId);
        int points = items.Where(stack => stack.itemId == season.data.pointsItem.itemId).Select(stack => stack.amount).LastOrDefault();
        int lastStage = season.GetStageAtPoints(points);
        var reached = SeasonPassRewardsTab.StageAwardData.GetAll(season).Where(stage => stage.stageIndex <= lastStage).ToArray();

        // The pass unlocks the golden awards of all these stages. The normal awards of stages that are already complete don't depend on the offer.
        var golden = hasPass ? reached.Select(stage => stage.goldenAward) : [];
        var normal = reached.Where(stage => !stage.completed).Select(stage => stage.simpleAward);
        return [.. golden, .. normal];
    }
}
