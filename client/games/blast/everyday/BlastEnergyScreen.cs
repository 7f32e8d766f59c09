using Corvane.Games;
using Corvane.Gui.Spending;
using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Games;

/// <summary>Sells energy for one round to a player who has none. Closes when energy is refilled. The result tells whether the player has bought it.</summary>
public sealed class BlastEnergyScreen : PurseScreen<bool>, IScreenSetup
{
    /// <summary>The number of pairs of gloves on the washing line.</summary>
    const int Pairs = 5;

    const float Width = 592, Height = 886, Inner = Width - 28;

    /// <summary>The height of the washing line, and how far below it the centres of the gloves are, in UI units.</summary>
    const float LineHeight = 26, GlovesBelowLine = 62;

    static readonly Lkey Header = "Out of gloves", Desc = "The next pair is drying on the line. Or take this one now.";

    readonly Popup _popup = new Popup("", Width, Height).Titled(Header);
    readonly TimeLabel _time = new("", Palette.Cocoa, 28);
    readonly Figure _avani = new(App.Assets.Get<Sprite>("avani"), 400);
    int _cashCost;

    public BlastEnergyScreen() : base(new(-32, -12))
    {
        _popup.Closing = Close;
        BuyButton.Clicked = () => Buy().Forget();
        SubscribeWhenActive(UpdateView).To<Inventory>();
        _popup.Content.Add(
            _avani.OnFoot(Inner / 2, 624),
            CreateWashingLine().In(Anchor.FillTop, new(0, 74, 0, 0)),
            new Column
            {
                Gap = 8,
                Align = new(.5f, 0),
                Children = [Lettering.Sentence("", 28).Localized(Desc).Centred().Sized(Inner - 80, 74), BuyButton.Sized(Inner - 124, 112)]
            }.In(Anchor.Bottom, new(0, 0, 0, 22)));
        Body.Add(_popup);
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<GameSceneBlast.TimerUpdated>(_ => UpdateView()));
    }

    public BlockButton BuyButton { get; } = new BlockButton(Tone.Plum, radius: 28) { Icon = "cash", FontSize = 42 }.Localized(GlobalKeys.Buy);

    static ItemStack Pair => ItemStack.BlastEnergy(1);

    public async Task Setup()
    {
        UpdateView();
        AnalyticsEvent.OpenResourceBuy([Pair], LocationType.Blast).ClientTrack();
        _avani.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.avani.full.guid);
    }

    /// <summary>Creates a washing line with pairs of gloves, which stand for energy. Below the first pair is the time until it is dry.</summary>
    ShapeImage CreateWashingLine()
    {
        var shape = (WashingLineShape)new WashingLineShape(Pairs).ForSize(new(Inner, LineHeight));
        var line = shape.Drawn().Sized(height: LineHeight);
        for (int i = 0; i < Pairs; i++)
        {
            var peg = shape.At(i);
            line.Add(CreateGloves(i).On(Anchor.TopLeft, peg.X, peg.Y + GlovesBelowLine));
        }
        line.Add(new Pill(46, _time) { Color = Tone.Honey.Light }.On(Anchor.TopLeft, shape.At(0).X + 18, 162));
        return line;
    }

    /// <summary>Creates a pair of gloves. The further to the right it hangs, the wetter it is: bluer, and with more drops.</summary>
    static Image CreateGloves(int index)
    {
        var gloves = Icons.Image("blastEnergy", 116);
        gloves.Color = Color.Lerp(Color.White, Color.Hex(0xA9CDEA), index / (Pairs - 1f));
        int drops = (index + 1) / 2;
        for (int i = 0; i < drops; i++)
            gloves.Add(CreateDrop(delay: index * .3f + i * .7f).On(Anchor.Center, i * 24 - 22, -62 - i % 2 * 16));
        return gloves;
    }

    /// <summary>Creates a drop of water that falls again and again.</summary>
    static Image CreateDrop(float delay)
    {
        var water = Icons.Image("fx-drop", 30);
        water.Color = Tone.Sky.Face;
        water.Animate(0, 1, 1.4f, time =>
        {
            water.Rect.Shift = new(0, -110 * time * time);
            water.Color = Tone.Sky.Face.Fade(1 - time * time);
        }, Ease.Linear).InRealTime().After(delay).Repeat();
        return water;
    }

    /// <summary>Updates the price and the time. Closes the screen if it is open but no longer needed, or if energy isn't for sale.</summary>
    void UpdateView()
    {
        if (Locked)
            return;
        _cashCost = SharedUtils.GetCashCost(Pair);
        BuyButton.Price = $"{_cashCost}";
        // The range lasts from the last free pair to the next one.
        if (GameSceneBlast.Get()?.Range is { } next)
            _time.Localized(new LTimeLeft(next.end));
        bool hasEnergy = Inventory.InstanceReadonly.blastEnergy > 0;
        bool isForSale = _cashCost is >= 1 and not SharedUtils.NotForSale;
        if (opened && (hasEnergy || !isForSale))
            Close();
    }

    async Task Buy()
    {
        using var busy = Lock();
        // Asks for confirmation first. The question closes when the next pair of gloves is ready, because the player then doesn't need to buy one.
        var nextPair = GameSceneBlast.Get()?.Range?.end ?? default;
        bool isBought = await UserGlobal.EnsureEnoughCash(_cashCost, withInventory: true, LocationType.Blast, nextPair, isSpeedup: false);
        if (isBought)
        {
            var request = new Inventory.Buy { stacks = [Pair], location = LocationType.Blast };
            isBought = await UserGlobal.SendRequestIfEnough(_cashCost, request, LocationType.Blast, needConfirm: false);
        }
        // The screen also closes if the player has declined.
        CloseWithResult(isBought);
    }
}
