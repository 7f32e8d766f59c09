namespace Corvane.Gui.Trade;

/// <summary>An island on the screen of the pier. Below its picture are the <see cref="IslandControls"/> for buying the island and for flying there.</summary>
/// <remarks>IslandView.Buying.cs contains what the player must do until planes can fly to the island.</remarks>
public sealed partial class IslandView : UIComponent
{
    const float Width = 370, PictureHeight = 300, ControlsTop = PictureHeight - 6, ControlsHeight = 130, DistanceFromTop = 132;

    readonly HydroplanScreen _screen;
    readonly UIPrefabView _picture = new() { IsOnWater = true };
    readonly Image _lockMark = Icons.Image("lock", 96);
    readonly IslandControls _controls;

    /// <summary>The items that a flight can bring. They are visible while the player presses the picture.</summary>
    readonly Bubble _hint;

    /// <summary>The state that the player sees. It is updated only once a second, so <see cref="GetState"/> can notice earlier that the wait is over.</summary>
    PopUpState _popUpState;

    public IslandView(HydroplanScreen screen, HydroplaneIslandData island)
    {
        _screen = screen;
        Island = island;
        _controls = new(screen, this);
        _picture.Set(new AssetReferenceGameObject { guid = island.name });
        _hint = new(IslandPicture.CreateGoods(island, 84, 12)) { TailLength = 26, Padding = new(20, 14) };
        var pictureButton = new IslandHintButton
        {
            OnHintButtonPointerDown = () => ShowItemsHint(true),
            OnHintButtonPointUp = () => ShowItemsHint(false),
            Clicked = OnPictureClicked
        };
        this.Add(
            _picture.Sized(Width, PictureHeight).In(Anchor.Top),
            _lockMark.On(Anchor.Top, 10, 198),
            pictureButton.Sized(Width - 40, PictureHeight).In(Anchor.Top),
            _controls.Sized(Width, ControlsHeight).In(Anchor.Top, new(0, ControlsTop, 0, 0)),
            // The bubble ends above the middle of the picture.
            _hint.In(Anchor.Top with { Pivot = new(.5f, 0) }, new(0, 0, 0, -96)));
        ShowItemsHint(false);
    }

    /// <summary>The player must reach a level, then buy the island, then wait. Finally, planes can fly there.</summary>
    public enum PopUpState { Locked, NotBuy, TimerNotPassed, Ready }

    public HydroplaneIslandData Island { get; }

    public UIComponent SelectButton => _controls.SelectButton;

    /// <summary>The end of the routes to this island, at its lower edge, in UI units from the lower left corner of the screen.</summary>
    internal Vector2 Landing => new(Rect.Position.X, _screen.Rect.Height + Rect.Position.Y - Rect.Size.Y + 20);

    public PopUpState GetState()
    {
        if (!Island.GetRequirement().Satisfied())
            return PopUpState.Locked;
        if (!Hydroplanes.InstanceReadonly.IsIslandBought(Island))
            return PopUpState.NotBuy;
        return Hydroplanes.InstanceReadonly.IsIslandReady(Island) ? PopUpState.Ready : PopUpState.TimerNotPassed;
    }

    /// <param name="middle">The horizontal centre, in UI units from the left edge of the screen.</param>
    /// <param name="lower">How much lower than its neighbours the island is, in UI units.</param>
    public void Arrange(float middle, float width, float lower)
    {
        Rect.Anchor = Anchor.TopLeft with { Pivot = new(.5f, 1) };
        Rect.Position = new(middle, -DistanceFromTop - lower);
        Rect.Size = new(Width, ControlsTop + ControlsHeight + 12);
        Object.Scale = new(MathF.Min(1, (width - 10) / Width));
    }

    /// <inheritdoc cref="IslandControls.Highlight"/>
    public void Highlight(float tipDuration) => _controls.Highlight(tipDuration);
    public void Unhighlight() => _controls.Unhighlight();

    /// <summary>Opens the popup that sends a plane to the island.</summary>
    internal void Select()
    {
        _screen.OnIslandSelect();
        ScreenController.Screen<IslandInfoScreen>().Show(Island).Forget();
    }

    protected override void OnEnable()
    {
        Unhighlight();
        OwnWhileEnabled(Inventory.Follow(UpdateView));
        OwnWhileEnabled(Hydroplanes.Follow(UpdateView));
        OwnWhileEnabled(VornSchedule.EachSecond(UpdateWaiting));
    }

    void UpdateView()
    {
        _popUpState = GetState();
        _lockMark.Object.Active = _popUpState == PopUpState.Locked;
        _controls.Show(_popUpState);
    }

    void UpdateWaiting()
    {
        if (_popUpState == PopUpState.TimerNotPassed)
            UpdateView();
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
        // The waiting time may have ended since the last update. The button would then be outdated.
        UpdateWaiting();
        if (_popUpState != PopUpState.TimerNotPassed)
            SelectButton.Object.Get<Button>()!.Click();
    }
}
