using Corvane.Games;
using Corvane.Gui.Events;

namespace Corvane.Gui.Games;

/// <summary>The main screen of an event on an expedition. It shows the route to the next awards, and a button that opens the map.</summary>
public sealed class ExpeditionEventMainScreen : PromoEventMainScreen<ExpeditionEventMainScreen.Data>
{
    const float MapWidth = 1366, MapHeight = 496;

    static readonly Lkey SetOff = "Set off", NextAward = "Next present";

    readonly NewestLoad _hostLoad = new();
    readonly ExpeditionAwardProgressView _progressView = new(new(MapWidth, MapHeight), hasScore: true);
    readonly Panel _character = new(), _speech = new();

    /// <summary>A plate with the awards of the next stage. Hidden after the last one.</summary>
    readonly Panel _nextAwardPlate = new() { With = [new WellShape(Palette.Butter, Palette.Biscuit, 28).Drawn()] };

    readonly ItemStackList _nextAwards = new(() => new ItemStackView(56)) { container = new Row { Gap = 20, Align = new(.5f) } };

    public ExpeditionEventMainScreen()
    {
        StartButton.Localized(SetOff);
        StartButton.Clicked = () => Start().Forget();
        _nextAwardPlate.Add(
            Lettering.Plain("", 28, Palette.Mocha).Localized(NextAward).On(Anchor.Top, y: 34),
            _nextAwards.container.Sized(height: 70).In(Anchor.FillBottom, new(10, 0, 10, 8)));
        // The timer and the button overlap the upper edge of the map.
        var map = new Panel
        {
            Children =
            [
                _progressView,
                timerBlock.Sized(220, 56).In(Anchor.TopLeft, new(40, -22, 0, 0)),
                TipsButton.In(Anchor.TopRight, new(0, -26, 16, 0))
            ]
        };
        // The host stands in the lower left corner, and the speech bubble is to the right of the host's head.
        Content.Add(
            map.Sized(MapWidth, MapHeight).In(Anchor.TopRight, new(0, 34, 34, 0)),
            _character.In(Anchor.Fill),
            _speech.In(Anchor.TopLeft, new(316, 600, 0, 0)),
            new Row { Gap = 34, Align = new(.5f), Children = [_nextAwardPlate.Sized(350, 132), StartButton.Sized(404, 120)] }
                .In(Anchor.BottomRight, new(0, 0, 38, 72)));
    }

    public BlockButton StartButton { get; } = new(Tone.Leaf, "", 28) { Icon = "boat", FontSize = 48 };

    public override async Task Setup(Data data)
    {
        await data.Preload();
        var promo = data.ExpeditionPromo;
        _progressView.Setup(promo.ActiveExpedition);
        Title.Localized(promo.Data.caption);
        ShowHost(promo.Data);
        ShowNext(promo);
        await base.Setup(data);
        // Closes this screen at the end of the event, because the results have a screen of their own.
        promo.Ended.Follow(this);
    }

    protected override async Task UpdateData()
    {
        using (Lock())
            await _progressView.UpdateData();
        if (opened)
            ShowNext(data!.ExpeditionPromo);
    }

    protected override void ShowTipsScreen() => data!.ExpeditionPromo.ShowTipsScreen();

    void ShowHost(ExpeditionEventData promo)
    {
        _speech.Refill(Bubble.Speech(promo.description.ToString(), 430, 30).In(Anchor.TopLeft));
        if (promo.tutorialCharacter is { } host)
            _hostLoad.Show(this, App.Assets.LoadAsync<Sprite>(host.full.guid), picture =>
                _character.Refill(new Figure(picture, 480).OnFoot(150, 716))).Forget();
    }

    void ShowNext(ExpeditionEventPromoBehaviour promo)
    {
        var award = promo.AwardData.personalAwards.ElementAtOrDefault(promo.Progress?.CurrentStage ?? 0);
        _nextAwardPlate.Object.Active = award != null;
        if (award != null)
            _nextAwards.SetData(promo.AwardData.GetAwardBlock(award.blockIndex).awards);
    }

    async Task Start()
    {
        if (Locked || data is not { ExpeditionPromo: { IsOpen: true } promo })
            return;
        Close();
        if (promo.ActiveExpedition is { } expedition)
            await expedition.LoadCurrentLocation();
    }

    public sealed class Data : PromoView.Data
    {
        public ExpeditionEventPromoBehaviour ExpeditionPromo => (ExpeditionEventPromoBehaviour)promo!;
    }
}
