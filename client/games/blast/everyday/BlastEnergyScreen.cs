using Corvane.Games;
using Corvane.Gui.Spending;
using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Games;

/// <summary>Sells energy for one round to a player who has none. The result tells whether the player has bought it.</summary>
/// <remarks>The player sees energy as pairs of gloves. While the screen is open, the next free pair is drying on a washing line.</remarks>
public sealed class BlastEnergyScreen : PurseScreen<bool>, IScreenSetup
{
    /// <summary>The size of the popup, and the width of the area inside its frame, in UI units.</summary>
    const float Width = 592, Height = 886, InnerWidth = Width - 2 * WoodPanelShape.Frame;

    static readonly Lkey Header = "Out of gloves", Desc = "The next pair is drying on the line. Or take this one now.";

    readonly TimeLabel _dryingTime = new("", Palette.Cocoa, 28);
    readonly Figure _avani = new(App.Assets.Get<Sprite>("avani"), 400); // A small portrait, until Setup has loaded the whole person.
    int _cashCost;

    public BlastEnergyScreen() : base(purse: new(-32, -12))
    {
        BuyButton.Clicked = () => Buy().Forget();
        SubscribeWhenActive(Refresh).To<Inventory>();
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<GameSceneBlast.TimerUpdated>(_ => Refresh()));
        var text = Lettering.Sentence("", 28).Localized(Desc).Centred();
        var offer = new Column { Gap = 8, Align = new(.5f, 0), Children = [text.Sized(InnerWidth - 80, 74), BuyButton.Sized(InnerWidth - 124, 112)] };
        var popup = new Popup("", Width, Height) { Closing = Close }.Titled(Header);
        popup.Content.Add(
            _avani.OnFoot(InnerWidth / 2, 624), // Her feet are just above the text.
            new WashingLine("blastEnergy", InnerWidth, new Pill(46, _dryingTime) { Color = Tone.Honey.Light }).In(Anchor.FillTop, new(0, 74, 0, 0)),
            offer.In(Anchor.Bottom, new(0, 0, 0, 22)));
        Body.Add(popup);
    }

    public BlockButton BuyButton { get; } = new BlockButton(Tone.Plum, radius: 28) { Icon = "cash", FontSize = 42 }.Localized(GlobalKeys.Buy);

    static ItemStack Pair => ItemStack.BlastEnergy(1);

    /// <summary>The time at which the next free pair is dry. Null if the player already has the maximum.</summary>
    static Timestamp? NextFreePair => GameSceneBlast.Get()?.Range?.end;

    public async Task Setup()
    {
        ShowOffer();
        AnalyticsEvent.OpenResourceBuy([Pair], LocationType.Blast).ClientTrack();
        _avani.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.avani.full.guid);
    }

    void ShowOffer()
    {
        _cashCost = SharedUtils.GetCashCost(Pair);
        BuyButton.Price = $"{_cashCost}";
        if (NextFreePair is { } time)
            _dryingTime.Localized(new LTimeLeft(time));
    }

    /// <summary>Updates the price and the time. Closes the screen if nothing is for sale, or if the next free pair has arrived.</summary>
    void Refresh()
    {
        // During a purchase, the price stays as it is. Buy then closes the screen.
        if (Locked)
            return;
        ShowOffer();
        bool isForSale = _cashCost is > 0 and < SharedUtils.NotForSale;
        if (!isForSale || Inventory.InstanceReadonly.blastEnergy > 0)
            Close();
    }

    /// <summary>Lets the player pay, then closes the screen. It also closes if the player declines.</summary>
    async Task Buy()
    {
        // Ignores further clicks. The screen can close nevertheless.
        using var busy = Lock();
        // The question whether to pay closes when the next free pair is dry, because the player then doesn't need to buy one. SendRequestIfEnough
        // doesn't ask again. With a timeout, it would treat the payment as a speed-up, whose price falls.
        bool isBought = await UserGlobal.EnsureEnoughCash(
            _cashCost, withInventory: true, LocationType.Blast, timeout: NextFreePair ?? Timestamp.Null, isSpeedup: false);
        if (isBought)
        {
            var request = new Inventory.Buy { stacks = [Pair], location = LocationType.Blast };
            isBought = await UserGlobal.SendRequestIfEnough(_cashCost, request, LocationType.Blast, needConfirm: false);
        }
        CloseWithResult(isBought);
    }
}
