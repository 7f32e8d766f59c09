using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>The main screen of an event on an expedition. It shows the route to the next awards, and a button that opens the map.</summary>
public sealed class ExpeditionEventMainScreen : PromoEventMainScreen<ExpeditionEventMainScreen.Data>
{
    const float MapLeft = 232, MapTop = 34, MapWidth = 1366, MapHeight = 496;

    static readonly Lkey SetOff = "Set off", NextAward = "Next present";

    readonly NewestLoad _figures = new();
    readonly ExpeditionAwardProgressView _progressView = new(new(MapWidth, MapHeight), hasScore: true);
    readonly Panel _character = new(), _speech = new(),
        _next = new() { With = [new ShapeImage { Shape = new WellShape(Palette.Butter, Palette.Biscuit, 28), TakesPointers = false }] };
    readonly ItemStackList _nextAwards = new(() => new ItemStackView(56)) { container = new Panel { With = [new Row { Gap = 20, Align = new(.5f) }] } };

    public ExpeditionEventMainScreen()
    {
        StartButton.Localized(SetOff);
        StartButton.Clicked = () => Start().Forget();
        _next.Add(Lettering.Plain("", 28, Palette.Mocha).Localized(NextAward).Around(175, 34), _nextAwards.container.At(10, 54, 330, 70));
        Content.Add(
            _progressView.At(MapLeft, MapTop), timerBlock.At(MapLeft + 40, MapTop - 22, 220, 56), TipsButton.At(MapLeft + MapWidth - 84, MapTop - 26),
            _character.At(0, 0), _speech.At(316, 600), _next.At(806, 584, 350, 132), StartButton.At(1190, 590, 404, 120));
    }

    public BlockButton StartButton { get; } = new(Tone.Leaf, "", 28) { Icon = "boat", FontSize = 48 };

    public override async Task Setup(Data data)
    {
        await data.Preload();
        var promo = data.ExpeditionPromo;
        _progressView.Setup(promo?.ActiveExpedition);
        if (promo != null)
        {
            Title.Localized(promo.Data.caption);
            ShowHost(promo.Data);
            ShowNext(promo);
        }
        await base.Setup(data);
        // Closes this screen at the end of the event, because the results have a screen of their own.
        promo?.Ended.Follow(this);
    }

    protected override async Task UpdateData()
    {
        using (Lock())
            await _progressView.UpdateData();
        if (data?.ExpeditionPromo is { } promo && opened)
            ShowNext(promo);
    }

    protected override void ShowTipsScreen() => data?.ExpeditionPromo?.ShowTipsScreen();

    protected override void OnDestroy() => _figures.Cancel();

    void ShowHost(ExpeditionEventData promo)
    {
        _speech.Object.DestroyChildren();
        _speech.Add(Bubble.Speech(promo.description.ToString(), 430, 30).At(0, 0));
        if (promo.tutorialCharacter is { } host)
            _figures.Show(this, App.Assets.LoadAsync<Sprite>(host.full.guid), picture =>
            {
                _character.Object.DestroyChildren();
                _character.Add(new Figure(picture, 480).OnFoot(150, 716));
            }).Forget();
    }

    void ShowNext(ExpeditionEventPromoBehaviour promo)
    {
        var award = promo.AwardData.personalAwards.ElementAtOrDefault(promo.Progress?.CurrentStage ?? 0);
        _next.Object.Active = award != null;
        if (award != null)
            _nextAwards.SetData(promo.AwardData.GetAwardBlock(award.blockIndex).awards);
    }

    async Task Start()
    {
        if (Locked || data?.ExpeditionPromo is not { IsOpen: true } promo)
            return;
        Close();
        await (promo.ActiveExpedition?.LoadCurrentLocation() ?? Task.CompletedTask);
    }

    public sealed class Data : PromoView.Data
    {
        public ExpeditionEventPromoBehaviour? ExpeditionPromo => promo as ExpeditionEventPromoBehaviour;
    }
}
