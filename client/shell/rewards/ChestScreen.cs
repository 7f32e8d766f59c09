namespace Corvane.Gui.Shell;

/// <summary>Shows a closed chest. The first click opens it and shows its rewards. The second closes the screen, and the rewards fly to the counters.</summary>
/// <remarks>The profile must already contain the rewards.</remarks>
public sealed class ChestScreen : UIScreen, IRewardScreen, IScreenSetup<ChestScreen.Data>
{
    static readonly Lkey TapToOpen = "Click to open";
    static readonly Lkey TapToCollect = "Click to collect";
    static readonly Lkey LookAtThat = "Look at that!";

    readonly Image _rays = Rays.Image(2500, .6f);
    readonly Panel _awards = new() { Rect = { Size = new(1640, 700) } };
    readonly OpeningChest _chest;
    readonly Ribbon _title = new("", Tone.Berry, 60, 600) { Rect = { Anchor = Anchor.Top, Position = new(0, -52) } };
    readonly Label _hint = Lettering.Outlined("", 44);
    Data _data = null!;

    /// <summary>Whether the chest is still closed.</summary>
    bool _chestMode;

    public ChestScreen()
    {
        _chest = new OpeningChest(_awards).In(Anchor.Fill);
        fade = BlurredWorld();
        Children =
        [
            fade,
            new Image { Color = Color.Hex(0xC98A2E, .45f), TakesPointers = false }.In(Anchor.Fill),
            _rays, _chest, _title, _hint.In(Anchor.Bottom, new(0, 0, 0, 30)),
            new Panel { With = [new TouchArea(), new Button { Clicked = Tap }] }.In(Anchor.Fill)
        ];
    }

    /// <param name="chest">The type of the chest, which determines its picture, title and sounds.</param>
    public sealed record Data(DropTable chest, IReadOnlyList<ItemStack> awards);

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    /// <summary>The cards of the rewards. Empty until the chest is open.</summary>
    public IEnumerable<ChestAwardCard> Awards => [.. _awards.Object.AllBelow<ChestAwardCard>()];

    public Task Setup(Data data)
    {
        _data = data;
        _chestMode = true;
        _chest.SetData(data.chest);
        _awards.Object.DestroyChildren();
        _title.Localized(data.chest.caption);
        _hint.Localized(TapToOpen);
        return Task.CompletedTask;
    }

    protected internal override Task OnActivate(bool push)
    {
        if (push)
        {
            _chest.Appear();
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
    }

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
        await _chest.Open();
        _title.Localized(LookAtThat);
        _hint.Localized(TapToCollect);
        ShowAwards();
    }

    /// <summary>Arranges the rewards in an arc above the chest. If there are too many, they form two arcs of smaller cards.</summary>
    void ShowAwards()
    {
        const int MostInArc = 5;
        var arcs = _data.awards.Chunk(MostInArc).ToArray();
        bool isSingle = arcs.Length == 1;
        float scale = FitWidth(_awards.Rect.Size.X) * (isSingle ? 1 : .74f);
        for (int row = 0; row < arcs.Length; row++)
        {
            // The height of the arc's middle above the centre of the screen, in UI units. At the sides, the cards are lower and tilted.
            float middle = isSingle ? 150 : 340 - row * 330;
            for (int i = 0; i < arcs[row].Length; i++)
            {
                // The distance from the middle of the arc, in cards. Negative at the left.
                float aside = i - (arcs[row].Length - 1) / 2f;
                bool isLarge = isSingle && aside == 0;
                var card = new ChestAwardCard(arcs[row][i], isLarge) { Object = { Angles = new(0, 0, -7 * aside) } };
                _awards.Add(card);
                var position = new Vector2(318 * aside, middle - 30 * aside * aside) * scale;
                Rise(card, position, isLarge ? 1.16f * scale : scale, delay: (row * MostInArc + i) * .08f);
            }
        }
    }

    /// <summary>Moves a card from the opening of the chest to its position.</summary>
    static void Rise(ChestAwardCard card, Vector2 position, float scale, float delay)
    {
        var opening = new Vector2(0, -260);
        card.Object.Scale = default;
        card.Animate(0, 1, .45f, progress =>
        {
            card.Rect.Position = Vector2.Lerp(opening, position, progress);
            card.Object.Scale = new(scale * progress);
        }, Ease.OutBack).InRealTime().After(delay);
    }
}

/// <summary>Lets the screen behind an open chest decide whether the rewards fly to the counters.</summary>
public interface IUnderChestScreen
{
    bool ChestDropEnabled { get; }
}
