using Corvane.Games;
using Corvane.Gui.Events;

namespace Corvane.Gui.Games;

/// <summary>The main screen of an event on an expedition. It shows the route to the next awards, and a button that takes the player there.</summary>
public sealed class ExpeditionEventMainScreen : PromoEventMainScreen<ExpeditionEventMainScreen.Data>
{
    /// <summary>The distance from the lower edge to the host's feet and to the button, and the host's height, in UI units.</summary>
    const float Bottom = 72, HostHeight = 480;

    static readonly Lkey SetOff = "Set off", NextAward = "Next present";

    readonly ExpeditionAwardProgressView _progressView = new(new(1366, 496), hasScore: true);

    /// <summary>The character who presents the event, and the event's description as the character's words.</summary>
    readonly CharacterFigure _host = new(HostHeight);
    readonly Label _words = Lettering.Sentence("", 30).WrappedAt(430);

    /// <summary>A plate with the awards of the next stage. Hidden after the last one.</summary>
    readonly Panel _nextAwardPlate = new() { With = [new WellShape(Palette.Butter, Palette.Biscuit, 28).Drawn()] };
    readonly ItemStackList _nextAwards = new(() => new ItemStackView(56)) { container = new Row { Gap = 20, Align = new(.5f) } };

    public ExpeditionEventMainScreen()
    {
        StartButton.Localized(SetOff);
        StartButton.Clicked = () => Start().Forget();
        // The timer and the button overlap the upper edge of the route's map.
        _progressView.Add(
            timerBlock.Sized(220, 56).In(Anchor.TopLeft, new(40, -22, 0, 0)),
            TipsButton.In(Anchor.TopRight, new(0, -26, 16, 0)));
        _nextAwardPlate.Add(
            Lettering.Plain("", 28, Palette.Mocha).Localized(NextAward).On(Anchor.Top, y: 34),
            _nextAwards.container.Sized(height: 70).In(Anchor.FillBottom, new(10, 0, 10, 8)));
        var speech = new Bubble(_words) { TailFrom = new(0, .5f), TailLength = 26, Padding = new(28, 20) };
        Content.Add(
            _progressView.In(Anchor.TopRight, new(0, 34, 34, 0)),
            _host.In(Anchor.BottomLeft, new(-90, 0, 0, Bottom)),
            speech.In(Anchor.TopLeft, new(316, 600, 0, 0)),
            new Row { Gap = 34, Align = new(.5f), Children = [_nextAwardPlate.Sized(350, 132), StartButton.Sized(404, 120)] }
                .Sized(height: 132).In(Anchor.BottomRight, new(0, 0, 38, Bottom)));
    }

    public BlockButton StartButton { get; } = new(Tone.Leaf, "", 28) { Icon = "boat", FontSize = 48 };

    public override async Task Setup(Data data)
    {
        await data.Preload();
        var promo = data.ExpeditionPromo;
        _progressView.Setup(promo.ActiveExpedition);
        Title.Localized(promo.Data.caption);
        _words.Localized(promo.Data.description);
        _host.Show(promo.Data.tutorialCharacter).Forget();
        await base.Setup(data);
        // Replaces what the base class does at the end of the event: this screen closes, because the results have a screen of their own.
        promo.Ended.Follow(this);
    }

    /// <summary>Gives the player the awards of all stages that were reached since the last time. Called when the screen opens.</summary>
    protected override async Task UpdateData()
    {
        ShowNextAward();
        using (Lock())
            await _progressView.UpdateData();
        if (opened)
            ShowNextAward();
    }

    protected override void ShowTipsScreen() => data!.ExpeditionPromo.ShowTipsScreen();

    void ShowNextAward()
    {
        var promo = data!.ExpeditionPromo;
        var award = promo.AwardData.personalAwards.ElementAtOrDefault(promo.Progress?.CurrentStage ?? 0);
        _nextAwardPlate.Object.Active = award != null;
        if (award != null)
            _nextAwards.SetData(promo.AwardData.GetAwardBlock(award.blockIndex).awards);
    }

    /// <summary>Closes the screen and takes the player to the map of the expedition, which runs as long as the event.</summary>
    async Task Start()
    {
        if (Locked || data is not { ExpeditionPromo: { IsOpen: true, ActiveExpedition: { } expedition } })
            return;
        Close();
        await expedition.LoadCurrentLocation();
    }

    public sealed class Data : PromoView.Data
    {
        public ExpeditionEventPromoBehaviour ExpeditionPromo => (ExpeditionEventPromoBehaviour)promo!;
    }
}
