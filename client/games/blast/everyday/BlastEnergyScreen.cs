using Corvane.Games;
using Corvane.Gui.Spending;
using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Games;

/// <summary>Sells energy for one round to a player who has none. The result tells whether the player has bought it.</summary>
/// <remarks>The player sees energy as pairs of gloves. While the screen is open, the next free pair is drying on a washing line.</remarks>
public sealed class BlastEnergyScreen : PurseScreen<bool>, IScreenSetup
{
    /// <summary>The width of the popup, and of the area inside its frame, in UI units.</summary>
    const float Width = 592, Inner = Width - 2 * WoodPanelShape.Frame;

    static readonly Lkey Header = "Out of gloves", Desc = "The next pair is drying on the line. Or take this one now.";

    /// <summary>The time until the next free pair of gloves is dry.</summary>
    readonly TimeLabel _time = new("", Palette.Cocoa, 28);

    readonly Figure _avani = new(App.Assets.Get<Sprite>("avani"), 400);
    int _cashCost;

    public BlastEnergyScreen() : base(purse: new(-32, -12))
    {
        BuyButton.Clicked = () => Buy().Forget();
        SubscribeWhenActive(UpdateView).To<Inventory>();
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<GameSceneBlast.TimerUpdated>(_ => UpdateView()));
        var popup = new Popup("", Width, 886) { Closing = Close }.Titled(Header);
        popup.Content.Add(
            _avani.OnFoot(Inner / 2, 624),
            new WashingLine("blastEnergy", Inner, new Pill(46, _time) { Color = Tone.Honey.Light }).In(Anchor.FillTop, new(0, 74, 0, 0)),
            new Column
            {
                Gap = 8,
                Align = new(.5f, 0),
                Children = [Lettering.Sentence("", 28).Localized(Desc).Centred().Sized(Inner - 80, 74), BuyButton.Sized(Inner - 124, 112)]
            }.In(Anchor.Bottom, new(0, 0, 0, 22)));
        Body.Add(popup);
    }

    public BlockButton BuyButton { get; } = new BlockButton(Tone.Plum, radius: 28) { Icon = "cash", FontSize = 42 }.Localized(GlobalKeys.Buy);

    static ItemStack Pair => ItemStack.BlastEnergy(1);

    public async Task Setup()
    {
        UpdateView();
        AnalyticsEvent.OpenResourceBuy([Pair], LocationType.Blast).ClientTrack();
        _avani.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.avani.full.guid);
    }

    /// <summary>Updates the price and the time, and closes the screen if the player no longer needs it.</summary>
    void UpdateView()
    {
        // During a purchase, the price stays as it is. Buy then closes the screen.
        if (Locked)
            return;
        _cashCost = SharedUtils.GetCashCost(Pair);
        BuyButton.Price = $"{_cashCost}";
        // The range lasts from the last free pair to the next one.
        if (GameSceneBlast.Get()?.Range is { } next)
            _time.Localized(new LTimeLeft(next.end));
        if (opened && !IsOfferUseful())
            Close();
    }

    /// <summary>Returns whether the player has no energy and can buy some. The next free energy may have arrived while the screen was open.</summary>
    bool IsOfferUseful()
    {
        bool isForSale = _cashCost is >= 1 and not SharedUtils.NotForSale;
        return isForSale && Inventory.InstanceReadonly.blastEnergy <= 0;
    }

    /// <summary>Lets the player pay, then closes the screen. It also closes if the player declines.</summary>
    async Task Buy()
    {
        using var busy = Lock();
        // The question whether to pay closes when the next free pair is ready, because the player then doesn't need to buy one.
        var nextPair = GameSceneBlast.Get()?.Range?.end ?? default;
        bool isBought = await UserGlobal.EnsureEnoughCash(_cashCost, withInventory: true, LocationType.Blast, nextPair, isSpeedup: false);
        if (isBought)
        {
            var request = new Inventory.Buy { stacks = [Pair], location = LocationType.Blast };
            isBought = await UserGlobal.SendRequestIfEnough(_cashCost, request, LocationType.Blast, needConfirm: false);
        }
        CloseWithResult(isBought);
    }
}
