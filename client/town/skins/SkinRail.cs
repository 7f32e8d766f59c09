namespace Corvane.Gui.Town;

/// <summary>The panel of the <see cref="SkinScreen"/>: a wooden rail with the cards of the skins, and a sign with the building's name and a button.</summary>
sealed class SkinRail : UIComponent
{
    public const float Width = 1700, Height = 500, SignWidth = 400;

    readonly ScrollView _scroll = new() { Horizontal = true, With = [new TouchArea()] };
    readonly Row _cards = new() { Gap = 26, Padding = new(16, 0), FitsWidth = true };

    /// <param name="apply">The button below the sign, which saves the selected skins. The screen handles its clicks.</param>
    public SkinRail(BlockButton apply, Action close)
    {
        this.Sized(Width, Height);
        _scroll.Content = _cards.Rect;
        // The distances from the edges of the panel. The rail lies across two posts, and covers the upper edge of the wall between them.
        const float railTop = 52, railHeight = 36, wallTop = railTop + railHeight / 2;
        const float postMargin = 31, postWidth = 38, wallMargin = postMargin + 14;
        const float cardsLeft = postMargin + postWidth + 11, signRight = 106, cardsRight = signRight + SignWidth + 38;
        // The wall and the posts end below the window, so that their rounded lower corners aren't visible.
        Children =
        [
            new ShapeImage { Shape = new WellShape(Color.Hex(0xC08A58), Color.Hex(0x9A6238), 8, 34) }
                .In(Anchor.Fill, new(wallMargin, wallTop, wallMargin, -40)),
            CreatePost().In(Anchor.TopLeft, new(postMargin, 40, 0, 0)),
            CreatePost().In(Anchor.TopRight, new(0, 40, postMargin, 0)),
            new BlockShape(Palette.Wood, 15, 9).Drawn().Sized(height: railHeight).In(Anchor.FillTop, new(10, railTop, 10, 0)),
            _scroll.In(Anchor.Fill, new(cardsLeft, 40, cardsRight, 0)),
            CreateSign(apply).Sized(SignWidth, Height).In(Anchor.TopRight, new(0, 0, signRight, 0)),
            RoundButton.Close(close).On(Anchor.TopRight, 50, 66)
        ];

        static ShapeImage CreatePost() => new BlockShape(Palette.Wood, 16, 8).Drawn().Sized(postWidth, 520);
    }

    /// <summary>The name of the building.</summary>
    public TitleBoard Title { get; } = new("", 44, SignWidth) { LongestText = 330 };

    public IEnumerable<SkinView> Cards => [.. _cards.Object.AllBelow<SkinView>()];

    public void Clear() => _cards.Object.DestroyChildren();

    /// <summary>Replaces the cards, and scrolls to the first one.</summary>
    /// <param name="worn">The skin that the building has now. Its card gets a check mark. Null is the building without a skin.</param>
    public void Show(IEnumerable<SkinViewData> skins, CitySlotSkinData? worn, Action<SkinViewData> clicked)
    {
        Clear();
        foreach (var (index, skin) in skins.Index())
        {
            // The cards lean to the left and to the right in turn.
            float lean = index % 2 == 0 ? .9f : -.9f;
            _cards.Add(new SkinView(skin, lean, skin.SkinData == worn, () => clicked(skin)));
        }
        _scroll.Value = default;
    }

    public void ScrollTo(SkinView card) => _scroll.ScrollTo(card.Rect, 0);

    /// <summary>Creates the board with the building's name, which hangs on two ropes, and the button below it.</summary>
    Panel CreateSign(BlockButton apply) => new()
    {
        Children =
        [
            CreateRope().On(Anchor.Top, -120, 126),
            CreateRope().On(Anchor.Top, 120, 126),
            Title.On(Anchor.Top, y: 200),
            apply.Sized(SignWidth, 128).On(Anchor.Top, y: 384)
        ]
    };

    static ShapeImage CreateRope() => (new PlateShape(Palette.Crust, 4) { Line = (Palette.Sign.Face, 2) }).Drawn().Sized(10, 96);
}
