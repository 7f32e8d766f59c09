namespace Corvane.Gui.Town;

/// <summary>The panel of the <see cref="SkinScreen"/>: a wooden rail with the cards of the skins, and a sign with the building's name and a button.</summary>
sealed class SkinRail : UIComponent
{
    public const float Width = 1700, Height = 500, SignWidth = 400;

    public SkinRail(BlockButton apply, Action close)
    {
        this.Sized(Width, Height);
        Scroll.Content = Cards.Rect;
        // The wall and the posts end below the window, so that their rounded lower corners aren't visible.
        Children =
        [
            new ShapeImage { Shape = new WellShape(Color.Hex(0xC08A58), Color.Hex(0x9A6238), 8, 34) }.In(Anchor.Fill, new(45, 70, 45, -40)),
            CreatePost().In(Anchor.TopLeft, new(31, 40, 0, 0)),
            CreatePost().In(Anchor.TopRight, new(0, 40, 31, 0)),
            new BlockShape(Palette.Wood, 15, 9).Drawn().Sized(height: 36).In(Anchor.FillTop, new(10, 52, 10, 0)),
            Scroll.In(Anchor.Fill, new(80, 40, 544, 0)),
            CreateSign(apply).Sized(SignWidth, Height).In(Anchor.TopRight, new(0, 0, 106, 0)),
            RoundButton.Close(close).On(Anchor.TopRight, 50, 66)
        ];
    }

    /// <summary>The name of the building.</summary>
    public TitleBoard Title { get; } = new("", 44, SignWidth) { LongestText = 330 };

    public ScrollView Scroll { get; } = new() { Horizontal = true, With = [new TouchArea()] };

    public Row Cards { get; } = new() { Gap = 26, Padding = new(16, 0), FitsWidth = true };

    /// <summary>Replaces the cards.</summary>
    /// <param name="worn">The building's current skin, whose card has a check mark. Null is the building without a skin.</param>
    public void Show(IEnumerable<SkinViewData> skins, CitySlotSkinData? worn, Action<SkinViewData> clicked)
    {
        Cards.Object.DestroyChildren();
        foreach (var (index, skin) in skins.Index())
        {
            // The cards lean to the left and to the right in turn.
            float lean = index % 2 == 0 ? .9f : -.9f;
            Cards.Add(new SkinView(skin, lean, skin.SkinData == worn, () => clicked(skin)));
        }
        Scroll.Value = default;
    }

    static ShapeImage CreatePost() => new BlockShape(Palette.Wood, 16, 8).Drawn().Sized(38, 520);

    /// <summary>Creates the board with the building's name, which hangs on two ropes, and the button below it.</summary>
    Panel CreateSign(BlockButton apply)
    {
        return new()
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
}
