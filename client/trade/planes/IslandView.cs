using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

/// <summary>An island on the screen of the pier. Below it is a button for the next step: buying the island, waiting, or flying there.</summary>
public sealed class IslandView : UIComponent
{
    const float Width = 370, PictureHeight = 300;

    /// <summary>The height of the island with everything below it, and its distance from the top of the screen, in UI units.</summary>
    const float Height = PictureHeight + 136, Top = 132;

    static readonly Lkey UnlockIsland = "A new island";
    static readonly Lkey ExploreIsland = "Explore";

    readonly HydroplanScreen _screen;
    readonly UIPrefabView _picture = new() { IsOnWater = true };
    readonly Image _lockMark = Icons.Image("lock", 96);
    readonly Bubble _hint;

    /// <summary>The part below the picture: a card to click if the island is available, otherwise the name with the next step.</summary>
    readonly Column _container = new() { Align = new(.5f, 1) };

    /// <summary>The remaining time until a bought island is ready, and the button that ends the wait. Null unless the card shows them.</summary>
    (Bar IslandTimer, BlockButton SpeedUp)? _wait;

    Tween? _highlight;

    /// <summary>Whether the card already shows that the island is available, and so doesn't change any more.</summary>
    bool _isReadyShown;

    public IslandView(HydroplanScreen screen, HydroplaneIslandData island)
    {
        _screen = screen;
        Island = island;
        _picture.Set(new AssetReferenceGameObject { guid = island.name });
        _hint = new(IslandPicture.CreateGoods(island, 84, 12)) { TailLength = 26, Padding = new(20, 14) };
        var press = new IslandHintButton
        {
            OnHintButtonPointerDown = () => ShowItemsHint(true),
            OnHintButtonPointUp = () => ShowItemsHint(false),
            Clicked = OnPictureClicked
        };
        this.Add(
            _picture.Sized(Width, PictureHeight).In(Anchor.Top),
            _lockMark.On(Anchor.Top, 10, 198),
            press.Sized(Width - 40, PictureHeight).In(Anchor.Top),
            _container.Sized(Width, 130).In(Anchor.Top, new(0, PictureHeight - 6, 0, 0)),
            _hint.In(Anchor.Top with { Pivot = new(.5f, 0) }));
        // The bubble ends above the middle of the picture.
        _hint.Rect.Position = new(0, -96);
        ShowItemsHint(false);
    }

    public enum PopUpState
    {
        /// <summary>The player's level is too low.</summary>
        Locked,

        /// <summary>The player can buy the island.</summary>
        NotBuy,

        /// <summary>The player has bought the island, but planes can't fly there yet.</summary>
        TimerNotPassed,
        Ready,
    }

    public HydroplaneIslandData Island { get; }

    /// <summary>The button below the island. It opens the island's popup, buys the island, ends the waiting time or explains what is missing.</summary>
    public Control? SelectButton { get; private set; }

    static Hydroplanes Module => Hydroplanes.InstanceReadonly;

    Timestamp ReadyTime => Module.boughtIslands![Island.itemId];

    int SpeedupCost => SharedUtils.GetSpeedupCashCost(ReadyTime);

    public PopUpState GetState()
    {
        if (!Island.GetRequirement().Satisfied())
            return PopUpState.Locked;
        if (!Module.IsIslandBought(Island))
            return PopUpState.NotBuy;
        return Module.IsIslandReady(Island) ? PopUpState.Ready : PopUpState.TimerNotPassed;
    }

    /// <summary>Positions the island.</summary>
    /// <param name="middle">The horizontal centre, in UI units from the left edge of the screen.</param>
    /// <param name="lower">How much lower than its neighbours the island is, in UI units.</param>
    public void Arrange(float middle, float width, float lower)
    {
        Rect.Anchor = Anchor.TopLeft with { Pivot = new(.5f, 1) };
        Rect.Position = new(middle, -Top - lower);
        Rect.Size = new(Width, Height);
        Object.Scale = new(MathF.Min(1, (width - 10) / Width));
    }

    public void Highlight(float tipDuration)
    {
        Unhighlight();
        if (GetState() != PopUpState.Ready)
            return;
        void Beat(float time) => _container.Object.Scale = new(1 + .05f * MathF.Abs(MathF.Sin(time * 3.6f)));
        _highlight = _container.Animate(0, tipDuration, tipDuration, Beat, Ease.Linear).InRealTime();
    }

    public void Unhighlight()
    {
        _highlight?.Kill();
        _container.Object.Scale = Vector3.One;
    }

    protected override void OnEnable()
    {
        Unhighlight();
        OwnWhileEnabled(Inventory.Follow(UpdateView));
        OwnWhileEnabled(Hydroplanes.Follow(UpdateView));
        OwnWhileEnabled(VornSchedule.EachSecond(Tick));
    }

    /// <summary>Updates the button below the island. The button of an available island is kept, because a tutorial may point at it.</summary>
    void UpdateView()
    {
        var state = GetState();
        if (state == PopUpState.Ready && _isReadyShown)
            return;
        _isReadyShown = state == PopUpState.Ready;
        _lockMark.Object.Active = state == PopUpState.Locked;
        _container.Object.DestroyChildren();
        _wait = null;
        if (state == PopUpState.Ready)
        {
            ShowReady();
            return;
        }
        _container.Add(Lettering.Outlined("", 34).Localized(Island.caption).Centred().Sized(Width - 10, 48));
        if (state == PopUpState.TimerNotPassed)
            ShowTimer();
        else
            ShowOffer(isOpen: state == PopUpState.NotBuy);
    }

    void ShowReady()
    {
        var goods = IslandPicture.CreateGoods(Island, 74, 14);
        goods.Add(IslandPicture.CreateFlightTime(Island));
        var click = new Button { Clicked = Select };
        SelectButton = click;
        var card = new Column
        {
            Gap = 8,
            Align = new(.5f),
            Padding = new(26, 0, 26, 6),
            FitsWidth = true,
            With = [new ShapeImage { Shape = new BlockShape(Palette.Card with { Lip = Tone.Leaf.Lip }, 28, 8) { Ring = Tone.Leaf.Face } }, click],
            Rect = { MinWidth = 316 },
            Children = [Lettering.Plain("", 30).Localized(Island.caption).Centred().Sized(300, 40), goods]
        };
        _container.Add(card.Sized(316, 118));
    }

    /// <summary>Shows the price of the island, or the required level.</summary>
    void ShowOffer(bool isOpen)
    {
        var button = isOpen
            ? new BlockButton(Tone.Leaf) { FontSize = 32, Clicked = () => BuyIsland().Forget() }.Localized(ExploreIsland)
            : new BlockButton(Tone.Off) { FontSize = 28, Clicked = SelectLevelLocked }.Localized(GlobalKeys.LevelNumber[Island.requiredLevel]);
        if (isOpen)
            button.ShowCost(Island.islandCost);
        SelectButton = button.Object.Get<Button>();
        _container.Add(isOpen ? button.Sized(330, 80) : button.Sized(190, 60));
    }

    void ShowTimer()
    {
        var time = new Bar(Tone.Sky);
        var speedUp = new BlockButton(Tone.Plum, radius: 20) { Glyph = "speedUp", FontSize = 30, Clicked = () => SpeedUpIsland().Forget() };
        _wait = (time, speedUp);
        SelectButton = speedUp.Object.Get<Button>();
        _container.Add(new Row { Gap = 12, Align = new(.5f), Children = [time.Sized(160, 42), speedUp.Sized(160, 72)] }.Sized(340, 80));
        Tick();
    }

    void Tick()
    {
        if (_wait is not { IslandTimer.IsDestroyed: false } wait)
            return;
        if (ReadyTime.Passed)
        {
            UpdateView();
            return;
        }
        wait.IslandTimer.Value = 1 - ReadyTime.TimeLeft.value / (float)Math.Max(1, Island.unlockTime.value);
        wait.IslandTimer.Text = ReadyTime.TimeLeft.GetFormatter().Countdown;
        wait.SpeedUp.ShowSpeedupCost(SpeedupCost);
    }

    void ShowItemsHint(bool shown)
    {
        _hint.Object.Active = shown;
        if (shown)
            _hint.Pop();
    }

    /// <summary>Does the same as the button below the island, unless that would spend diamonds immediately.</summary>
    void OnPictureClicked()
    {
        switch (GetState())
        {
            case PopUpState.Ready:
                Select();
                break;
            case PopUpState.NotBuy:
                BuyIsland().Forget();
                break;
            case PopUpState.Locked:
                SelectLevelLocked();
                break;
        }
    }

    void Select()
    {
        _screen.OnIslandSelect();
        ScreenController.Screen<IslandInfoScreen>().Show(Island).Forget();
    }

    void SelectLevelLocked()
    {
        var missing = Requirement.Level(Island.requiredLevel, CompareType.GreaterOrEqual);
        if (PopulationLimitScreen.CanShow(missing))
            ScreenController.Screen<PopulationLimitScreen>().Show(missing!).Forget();
    }

    async Task BuyIsland()
    {
        if (_screen.Locked)
            return;
        var offer = new BuySomethingData
        {
            header = UnlockIsland,
            duration = Island.unlockTime,
            cost = Island.islandCost,
            requirements = Island.GetRequirement(),
            location = LocationType.Hydroplane,
            buyButtonText = ExploreIsland,
            picture = () => IslandPicture.Create(Island),
        };
        if (!await ScreenController.Screen<BuySomethingScreen>().Show(offer).WaitForResult<BuySomethingScreen, bool>())
            return;
        await _screen.PayOnce(async () =>
        {
            if (!await UserGlobal.SendRequestIfEnough(Island.islandCost, new Hydroplanes.BuyIslandRequest { itemId = Island.itemId }, LocationType.Hydroplane,
                onRequestReady: () => DropSystem.FlyPayment(Island.islandCost, _picture.Rect.ScreenAt(.5f, .5f), _screen)))
                return false;
            SoundConfig.C.hydroplaneBuyIslandEvent.PlayOnceInUI();
            return true;
        });
    }

    Task SpeedUpIsland() => _screen.PayOnce(async () =>
    {
        if (GetState() != PopUpState.TimerNotPassed)
            return false;
        int cash = SpeedupCost;
        if (!await UserGlobal.SendRequestIfEnough(
            cash, new Hydroplanes.SpeedupIslandRequest { itemId = Island.itemId, cash = cash }, LocationType.Hydroplane, ReadyTime))
            return false;
        SoundConfig.C.hydroplaneIslandOpenedEvent.PlayOnceInUI();
        return true;
    });
}
