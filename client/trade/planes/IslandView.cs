namespace Corvane.Gui.Trade;

/// <summary>An island on the screen of the pier. Below it is a button for the next step: buying the island, waiting, or flying there.</summary>
/// <remarks>IslandView.Buying.cs contains all steps until planes can fly to the island. This file contains the rest.</remarks>
public sealed partial class IslandView : UIComponent
{
    const float Width = 370, PictureHeight = 300, CardWidth = 316;

    /// <summary>The height of the island with everything below it, and its distance from the top of the screen, in UI units.</summary>
    const float Height = PictureHeight + 136, Top = 132;

    readonly HydroplanScreen _screen;
    readonly UIPrefabView _picture = new() { IsOnWater = true };
    readonly Image _lockMark = Icons.Image("lock", 96);
    readonly Bubble _hint;

    /// <summary>The part below the picture. It contains the controls for all states, but only those for the current state are active.</summary>
    readonly Column _container = new() { Align = new(.5f, 1) };

    /// <summary>The name of an island that isn't ready yet. For one that is ready, the name is on the card.</summary>
    readonly Label _name = Lettering.Outlined("", 34).Centred();
    readonly Column _card;
    Tween? _highlight;

    public IslandView(HydroplanScreen screen, HydroplaneIslandData island)
    {
        _screen = screen;
        Island = island;
        _picture.Set(new AssetReferenceGameObject { guid = island.name });
        _hint = new(IslandPicture.CreateGoods(island, 84, 12)) { TailLength = 26, Padding = new(20, 14) };
        var pictureButton = new IslandHintButton
        {
            OnHintButtonPointerDown = () => ShowItemsHint(true),
            OnHintButtonPointUp = () => ShowItemsHint(false),
            Clicked = OnPictureClicked
        };
        _card = CreateCard();
        _container.Add([_name.Localized(island.caption).Sized(Width - 10, 48), .. CreateStepControls(), _card.Sized(CardWidth, 118)]);
        this.Add(
            _picture.Sized(Width, PictureHeight).In(Anchor.Top),
            _lockMark.On(Anchor.Top, 10, 198),
            pictureButton.Sized(Width - 40, PictureHeight).In(Anchor.Top),
            _container.Sized(Width, 130).In(Anchor.Top, new(0, PictureHeight - 6, 0, 0)),
            // The bubble ends above the middle of the picture.
            _hint.In(Anchor.Top with { Pivot = new(.5f, 0) }, new(0, 0, 0, -96)));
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
    public UIComponent SelectButton => GetState() switch
    {
        PopUpState.Locked => _levelLockedButton,
        PopUpState.NotBuy => _buyButton,
        PopUpState.TimerNotPassed => _speedUpIslandButton,
        _ => _card,
    };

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

    /// <summary>Lets the card of the island pulse for some seconds. Does nothing if planes can't fly there yet.</summary>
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
        OwnWhileEnabled(VornSchedule.EachSecond(UpdateWaiting));
    }

    /// <summary>Creates the card of an island that is ready. A click on it opens the popup that sends a plane.</summary>
    Column CreateCard()
    {
        var goods = IslandPicture.CreateGoods(Island, 74, 14);
        goods.Add(IslandPicture.CreateFlightTime(Island));
        return new()
        {
            Gap = 8,
            Align = new(.5f),
            Padding = new(26, 0, 26, 6),
            FitsWidth = true,
            With =
            [
                new ShapeImage { Shape = new BlockShape(Palette.Card with { Lip = Tone.Leaf.Lip }, 28, 8) { Ring = Tone.Leaf.Face } },
                new Button { Clicked = Select }
            ],
            Rect = { MinWidth = CardWidth },
            Children = [Lettering.Plain("", 30).Localized(Island.caption).Centred().Sized(300, 40), goods]
        };
    }

    void UpdateView()
    {
        var state = GetState();
        _lockMark.Object.Active = state == PopUpState.Locked;
        _card.Object.Active = state == PopUpState.Ready;
        _name.Object.Active = state != PopUpState.Ready;
        ShowStep(state);
    }

    /// <summary>Updates the waiting time of an island that the player has bought, and shows when it is over.</summary>
    void UpdateWaiting()
    {
        if (_waiting.Object.IsLive)
            UpdateView();
    }

    /// <summary>Shows or hides the items that a flight can bring. They are visible while the player presses the picture.</summary>
    void ShowItemsHint(bool shown)
    {
        _hint.Object.Active = shown;
        if (shown)
            _hint.Pop();
    }

    /// <summary>Does the same as the button below the island, unless that would spend diamonds immediately.</summary>
    void OnPictureClicked()
    {
        if (GetState() != PopUpState.TimerNotPassed)
            SelectButton.Object.Get<Button>()!.Click();
    }

    void Select()
    {
        _screen.OnIslandSelect();
        ScreenController.Screen<IslandInfoScreen>().Show(Island).Forget();
    }
}
