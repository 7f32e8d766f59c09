namespace Corvane.Kit;

/// <summary>A wooden rail at the lower edge of the window. Cards hang from it on hangers (<see cref="HookShape"/>), and a sign on two ropes.</summary>
public sealed class HangerRail : UIComponent
{
    public const float Width = 1700, Height = 500, SignWidth = 400;

    /// <param name="cards">The area with the cards. Their hooks belong at its upper edge.</param>
    /// <param name="sign">The board on the ropes, to the right of the cards.</param>
    /// <param name="button">The button below the sign.</param>
    public HangerRail(UIComponent cards, TitleBoard sign, BlockButton button)
    {
        const float signRight = 106, cardsRight = signRight + SignWidth + 38;
        // The wall receives the clicks beside the cards, so that they don't reach anything behind the rail.
        var wall = new ShapeImage { Shape = new WellShape(Color.Hex(0xC08A58), Color.Hex(0x9A6238), 8, 34) };
        this.Sized(Width, Height);
        // The wall and the two posts end below the window, so that their rounded lower corners aren't visible.
        Children =
        [
            wall.In(Anchor.Fill, new(45, 70, 45, -40)),
            CreatePost().In(Anchor.TopLeft, new(31, 40, 0, 0)),
            CreatePost().In(Anchor.TopRight, new(0, 40, 31, 0)),
            new BlockShape(Palette.Wood, 15, 9).Drawn().Sized(height: 36).In(Anchor.FillTop, new(10, 52, 10, 0)),
            cards.In(Anchor.Fill, new(80, 40, cardsRight, 0)),
            CreateSign(sign, button).Sized(SignWidth, Height).In(Anchor.TopRight, new(0, 0, signRight, 0))
        ];
    }

    static ShapeImage CreatePost() => new BlockShape(Palette.Wood, 16, 8).Drawn().Sized(38, 520);

    static Panel CreateSign(TitleBoard sign, BlockButton button) => new()
    {
        Children =
        [
            CreateRope().On(Anchor.Top, -120, 126),
            CreateRope().On(Anchor.Top, 120, 126),
            sign.On(Anchor.Top, y: 200),
            button.Sized(SignWidth, 128).On(Anchor.Top, y: 384)
        ]
    };

    static ShapeImage CreateRope() => (new PlateShape(Palette.Crust, 4) { Line = (Palette.Sign.Face, 2) }).Drawn().Sized(10, 96);
}
