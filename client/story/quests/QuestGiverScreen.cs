namespace Corvane.Gui.Story;

/// <summary>The base of screens on which a character gives a quest: a paper in front of the blurred world, with the character at its left edge.</summary>
public abstract class QuestGiverScreen : UIScreen
{
    /// <summary>The width that the paper and the character need together, in UI units. In narrower windows, both are scaled down.</summary>
    const float NeededWidth = 1640;

    /// <param name="size">The size of the paper, in UI units.</param>
    /// <param name="aside">How far the paper is to the right of the screen's centre, in UI units. This leaves space for the character.</param>
    /// <param name="giver">The character, with a position relative to the top left corner of the paper.</param>
    protected QuestGiverScreen(Vector2 size, float aside, CharacterFigure giver)
    {
        fade = BlurredWorld();
        Giver = giver;
        Paper = new("", size.X, size.Y) { Closing = Close };
        // As a child of the paper, the character also moves with it when the screen opens.
        Paper.Add(giver);
        // The paper animates its own scale, so the scale for narrow windows needs an object around it.
        var container = new Panel { With = [new WindowFit(NeededWidth)], Children = [Paper.On(Anchor.Center, x: aside)] };
        // The title sticks out above the paper, so the paper is a little below the centre.
        Children = [fade, new ScreenVeil(), container.Sized(size.X, size.Y).On(Anchor.Center, y: -18)];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    /// <summary>The paper with the quest. Derived classes add their content to it.</summary>
    protected Popup Paper { get; }

    /// <summary>The character who gives the quest. Derived classes choose who that is each time they open.</summary>
    protected CharacterFigure Giver { get; }
}
