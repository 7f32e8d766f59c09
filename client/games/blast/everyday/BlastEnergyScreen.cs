using Corvane.Games;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Games;

/// <summary>Sells energy for one round to a player who has none. Closes when energy is refilled. The result tells whether the player has bought it.</summary>
public sealed class BlastEnergyScreen : PurseScreen<bool>, IScreenSetup
{
    const int Pairs = 5;
    const float Width = 592, Height = 886, Inner = Width - 28;

    static readonly Lkey Header = "Out of gloves", Desc = "The next pair is drying on the line. Or take this one now.";

    readonly Popup _popup = new("", Width, Height);
    readonly TimeLabel _time = new("", Palette.Cocoa, 28);
    readonly Figure _avani = new(App.Assets.Get<Sprite>("avani"), 400);
    int _cashCost;

    public BlastEnergyScreen() : base(new(-32, -12))
    {
        _popup.Board.Localized(Header);
        _popup.Closing = Close;
        BuyButton.Clicked = () => Buy().Forget();
        SubscribeWhenActive(UpdateView).To<Inventory>();
        _popup.Content.Add(_avani.OnFoot(Inner / 2, 624));
        HangGloves(_popup.Content);
        _popup.Content.Add(Lettering.Sentence("", 28).Localized(Desc).Centred().At(40, 630, Inner - 80, 74), BuyButton.At(62, 712, Inner - 124, 112));
        Body.Add(_popup);
    }

    public BlockButton BuyButton { get; } = new BlockButton(Tone.Plum, radius: 28) { Icon = "cash", FontSize = 42 }.Localized(GlobalKeys.Buy);

    static ItemStack Pair => ItemStack.BlastEnergy(1);

    public async Task Setup()
    {
        UpdateView();
        AnalyticsEvent.OpenResourceBuy([Pair], LocationType.Blast).ClientTrack();
        _avani.Person = await App.Assets.LoadAsync<Sprite>(GlobalConfigs.Instance.characters.avani.full.guid);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(EventManager.Instance.AddHandler<GameSceneBlast.TimerUpdated>(_ => UpdateView()));
    }

    /// <summary>Adds a washing line with pairs of gloves, which stand for energy. The first pair looks dry, the others still drip.</summary>
    void HangGloves(Panel paper)
    {
        const float top = 74;
        var line = (WashingLineShape)new WashingLineShape(Pairs).ForSize(new(Inner, 26));
        paper.Add(new ShapeImage { Shape = line, TakesPointers = false }.At(0, top, Inner, 26));
        for (int i = 0; i < Pairs; i++)
        {
            var gloves = Icons.Image("blastEnergy", 116);
            gloves.Color = Color.Lerp(Color.White, Color.Hex(0xA9CDEA), i / (Pairs - 1f));
            paper.Add(gloves.Around(line.At(i).X, top + line.At(i).Y + 62));
            for (int drop = 0; drop < (i + 1) / 2; drop++)
                Drip(paper, line.At(i) + new Vector2(drop * 24 - 22, top + 124 + drop % 2 * 16), i * .3f + drop * .7f);
        }
        paper.Add(new Pill(46, _time) { Color = Tone.Honey.Light }.Around(line.At(0).X + 18, 236));
    }

    static void Drip(Panel paper, Vector2 from, float delay)
    {
        var water = Icons.Image("fx-drop", 30);
        water.Color = Tone.Sky.Face;
        paper.Add(water.Around(from.X, from.Y));
        water.Animate(0, 1, 1.4f, time =>
        {
            water.Rect.Shift = new(0, -110 * time * time);
            water.Color = Tone.Sky.Face.Fade(1 - time * time);
        }, Ease.Linear).InRealTime().After(delay).Repeat();
    }

    void UpdateView()
    {
        if (Locked)
            return;
        _cashCost = SharedUtils.GetCashCost(Pair);
        BuyButton.Price = $"{_cashCost}";
        if (GameSceneBlast.Get()?.Range is { } next)
            _time.Localized(new LTimeLeft(next.end));
        if (opened && (Inventory.InstanceReadonly.blastEnergy > 0 || _cashCost is < 1 or SharedUtils.NotForSale))
            Close();
    }

    async Task Buy()
    {
        using var busy = Lock();
        // Asks for confirmation first. The question closes when the next pair of gloves is ready, because the player then doesn't need to buy one.
        CloseWithResult(
            await UserGlobal.EnsureEnoughCash(_cashCost, withInventory: true, LocationType.Blast, GameSceneBlast.Get()?.Range?.end ?? default, isSpeedup: false)
            && await UserGlobal.SendRequestIfEnough(
                _cashCost, new Inventory.Buy { stacks = [Pair], location = LocationType.Blast }, LocationType.Blast, needConfirm: false));
    }
}
