namespace Corvane.Gui.Shell;

/// <summary>Shows a closed chest. The first click opens it and shows its rewards. The second closes the screen, and the rewards fly to the counters.</summary>
/// <remarks>The profile must already contain the rewards.</remarks>
public sealed class ChestScreen : UIScreen, IRewardScreen, IScreenSetup<ChestScreen.Data>
{
    const float ChestSize = 620, OpenSize = 560;

    /// <summary>How long the chest takes to appear, and to jump before it opens, in seconds.</summary>
    const float MoveTime = .5f;

    /// <summary>The distance between the lower edge of the screen and the open chest, in UI units.</summary>
    const float Foot = 60;

    /// <summary>The scale of the closed chest just before the open one replaces it, and how far its centre is below the open one's, in UI units.</summary>
    const float ClosedSize = .84f, ClosedDrop = 47;

    /// <summary>The size of open hampers and crates, and their distance from the lower edge of the screen, in UI units.</summary>
    const float BasketSize = 430, BasketFoot = 90;

    /// <summary>The highest number of cards in one arc. Further cards form a second arc.</summary>
    const int MostInArc = 5;

    static readonly Lkey TapToOpen = "Click to open";
    static readonly Lkey TapToCollect = "Click to collect";
    static readonly Lkey LookAtThat = "Look at that!";

    readonly Image _rays = Icons.Image("fx-rays", 2500);
    readonly Ribbon _title = new("", Tone.Berry, 60, 600) { Rect = { Anchor = Anchor.Top, Position = new(0, -52) } };

    // The closed chest, the open one behind the rewards, and its front, from behind which the rewards rise. Not every kind of chest has a front.
    readonly Image _chestImage = Icons.Image("harvestChest", ChestSize),
        _openChest = Icons.Image("harvestChest", OpenSize),
        _front = Icons.Image("harvestChest", OpenSize);
    readonly Panel _awards = new() { Rect = { Size = new(1640, 700) } };
    readonly Label _hint = Lettering.Outlined("", 44);
    Tween? _tweener, _turn;
    Data _data = null!;
    bool _chestMode;

    public ChestScreen()
    {
        _rays.Color = Color.Hex(0xFFF1C4, .6f);
        fade = BlurredWorld();
        Children =
        [
            fade,
            new Image { Color = Color.Hex(0xC98A2E, .45f), TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } },
            _rays, _openChest.In(Anchor.Bottom, new(0, 0, 0, Foot)), _awards, _front.In(Anchor.Bottom, new(0, 0, 0, Foot)), _chestImage, _title,
            _hint.In(Anchor.Bottom, new(0, 0, 0, 30)),
            new Panel { With = [new TouchArea(), new Button { Clicked = Tap }], Rect = { Anchor = Anchor.Fill, Margins = 0 } },
        ];
    }

    /// <summary>A chest and its rewards.</summary>
    /// <param name="chest">The type of the chest, which determines its picture, title and sounds.</param>
    public sealed record Data(DropTable chest, IReadOnlyList<ItemStack> awards);

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    /// <summary>The cards of the rewards. Empty until the chest is open.</summary>
    public IEnumerable<ChestAwardCard> Awards => [.. _awards.Object.AllBelow<ChestAwardCard>()];

    public Task Setup(Data data)
    {
        _data = data;
        string icon = ItemStack.Chest(data.chest, 1).GetIcon();
        _chestImage.Sprite = App.Assets.Get<Sprite>(icon);
        (_openChest.Sprite, _front.Sprite) = (Find(icon + "Open") ?? _chestImage.Sprite, Find(icon + "Front"));
        var (size, foot) = Opened;
        _openChest.Rect.Size = new(size);
        _openChest.Rect.Position = new(0, foot);
        _awards.Object.DestroyChildren();
        Show(isOpen: false);
        return Task.CompletedTask;
    }

    protected internal override Task OnActivate(bool push)
    {
        if (push)
        {
            _turn = this.Animate(0, 360, 40, angle => _rays.Object.Angles = new(0, 0, angle), Ease.Linear).InRealTime().Repeat();
            Grow();
            (_data.chest.openSound ?? SoundConfig.C.awardsScreenOpen).PlayOnceInUI();
        }
        return base.OnActivate(push);
    }

    protected internal override async Task OnClose()
    {
        // The counters already include the rewards, so nothing is missing if they don't fly.
        if (ScreenController.Instance.Peek() is not IUnderChestScreen { ChestDropEnabled: false })
            foreach (var card in Awards)
                DropSystem.DropFrom(card.Rect, [card.Stack]);
        _awards.Object.DestroyChildren();
        await base.OnClose();
        _turn?.Kill();
    }

    /// <summary>Whether the chest looks different when it is open. Hampers and crates don't.</summary>
    bool HasLid => _openChest.Sprite != _chestImage.Sprite;

    /// <summary>The size of the open chest, and its distance from the lower edge of the screen, in UI units.</summary>
    (float Size, float Foot) Opened => HasLid ? (OpenSize, Foot) : (BasketSize, BasketFoot);

    static Sprite? Find(string icon) => App.Assets.Has(icon) ? App.Assets.Get<Sprite>(icon) : null;

    /// <summary>Opens the chest, or closes the screen if the chest is already open. Called for clicks anywhere.</summary>
    void Tap()
    {
        if (Locked)
            return;
        if (_chestMode)
            OpenChest().Forget();
        else
            Close();
    }

    async Task OpenChest()
    {
        // The player can't close the screen while the chest opens.
        using var busy = Lock();
        _chestMode = false;
        (_data.chest.tapSound ?? SoundConfig.C.openBureauChestDefault).PlayOnceInUI();
        await Hop().Ended;
        Show(isOpen: true);
        Spread();
        Spring();
    }

    /// <summary>Makes the closed chest jump down, which leaves space for the rewards above it.</summary>
    Tween Hop()
    {
        const float Landing = .7f, Jump = 150;
        _tweener?.Kill();
        var (open, foot) = Opened;
        var (landed, drop) = HasLid ? (ClosedSize, ClosedDrop) : (open / ChestSize, 0);
        var offset = new Vector2(0, foot + (open - Rect.Height) / 2 - drop);
        return _tweener = _chestImage.Animate(0, 1, MoveTime, time =>
        {
            float flight = MathF.Min(time / Landing, 1), crouch = MathF.Max(0, time - Landing) / (1 - Landing);
            float size = float.Lerp(1, landed, flight), height = 1 - .2f * crouch;
            _chestImage.Rect.Shift = offset * flight + new Vector2(0, Jump * MathF.Sin(flight * MathF.PI) - ChestSize * size * (1 - height) / 2);
            _chestImage.Object.Scale = new(size * (2 - height), size * height, 1);
        }, Ease.InOutSine).InRealTime();
    }

    void Spring()
    {
        foreach (var part in (Image[])[_openChest, _front])
            part.Animate(.72f, 1, .4f, height => part.Object.Scale = new(1.5f - height / 2, height, 1), Ease.OutBack).InRealTime();
    }

    void Show(bool isOpen)
    {
        _chestMode = !isOpen;
        _chestImage.Rect.Shift = default;
        _chestImage.Object.Active = !isOpen;
        (_openChest.Object.Active, _front.Object.Active) = (isOpen, isOpen && _front.Sprite != null);
        _title.Localized(isOpen ? LookAtThat : _data.chest.caption);
        _hint.Localized(isOpen ? TapToCollect : TapToOpen);
    }

    void Grow()
    {
        _tweener?.Kill();
        _tweener = _chestImage.Animate(.01f, 1, MoveTime, size => _chestImage.Object.Scale = new(size), Ease.OutBack).InRealTime();
    }

    /// <summary>Creates the cards of the rewards, and moves them from the chest into an arc. The card in the middle is the largest.</summary>
    void Spread()
    {
        // The middle of the arc is above the centre of the screen, because the chest is below it. Towards the sides, the cards are lower and tilted.
        const float Middle = 150, ChestMouth = -260, CardDistance = 318, Curvature = 30, Tilt = 7, BestSize = 1.16f;
        // With two rows, how far the upper one is above the middle, and the distance to the lower one.
        const float UpperRow = 190, RowDistance = 330;
        int rows = (_data.awards.Count + MostInArc - 1) / MostInArc;
        float scale = FitWidth(1640) * (rows > 1 ? .74f : 1);
        for (int i = 0; i < _data.awards.Count; i++)
        {
            int row = i / MostInArc, inRow = Math.Min(MostInArc, _data.awards.Count - row * MostInArc);
            float aside = i % MostInArc - (inRow - 1) / 2f;
            bool isBest = rows == 1 && aside == 0;
            var card = new ChestAwardCard(_data.awards[i], isBest);
            _awards.Add(card);
            card.Object.Angles = new(0, 0, -Tilt * aside);
            float height = Middle - Curvature * aside * aside + (rows > 1 ? UpperRow - row * RowDistance : 0);
            var position = new Vector2(CardDistance * aside, height) * scale;
            float size = isBest ? BestSize * scale : scale;
            card.Object.Scale = default;
            card.Animate(0, 1, .45f, progress =>
            {
                card.Rect.Position = Vector2.Lerp(new(0, ChestMouth), position, progress);
                card.Object.Scale = new(size * progress);
            }, Ease.OutBack).InRealTime().After(i * .08f);
        }
    }
}

/// <summary>Lets the screen behind an open chest decide whether the rewards fly to the counters.</summary>
public interface IUnderChestScreen
{
    bool ChestDropEnabled { get; }
}
