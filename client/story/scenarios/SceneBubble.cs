using Corvane.Gui.World;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

/// <summary>A speech bubble above a character in a scenario.</summary>
public sealed class SceneBubble : EntityTooltipBase
{
    const float MaxWidth = 420, FontSize = 30;

    /// <summary>The minimum distance between the bubble's tail and its left or right end, in UI units.</summary>
    const float Corner = 56;

    /// <summary>The minimum distance between the bubble and the edge of the window, in screen pixels.</summary>
    const float Margin = 20;

    readonly TutorialText _text = new(FontSize);

    /// <param name="isLeft">Whether the larger part of the bubble is left of the character.</param>
    public SceneBubble(CharacterBehaviour speaker, LString text, bool isLeft)
    {
        Speaker = speaker;
        _text.Show(text, speaker.data, MaxWidth);
        var bubble = _text.Bubble;
        PutTail(isLeft ? .74f : .26f);
        bubble.Rect.Position = new(0, bubble.TailLength);
        Object.AddChild(bubble);
        speaker.ui.AddUI(this, speaker.Bounds.Max.Y * speaker.Object.Scale.Y + .12f, bubble);
    }

    public CharacterBehaviour Speaker { get; }

    public override bool HideOnScenario => false;

    public override bool DestroyOnClose => true;

    /// <summary>Shows that the player has finished reading: the bubble becomes yellow, without the icon that asks for a click.</summary>
    public void MarkAsRead()
    {
        _text.Bubble.Color = Palette.Butter;
        _text.SetAnyTapActive(false);
    }

    public bool Overlaps(SceneBubble other)
    {
        Rect.LayoutNow();
        other.Rect.LayoutNow();
        return Area.Overlaps(other.Area);
    }

    public bool Hides(RectF face) => Area.Overlaps(face);

    /// <summary>Moves the bubble sideways if it would hide a face or a lantern's light. Its tail stays on the speaker.</summary>
    /// <param name="faces">The areas that should stay visible, in screen pixels.</param>
    public void MakeRoomFor(RectF[] faces)
    {
        // The bubble may still be growing. Its final size is needed here.
        _text.Object.Scale = Vector3.One;
        Rect.LayoutNow();
        var area = Area;
        float speakerX = WorldController.Instance!.WorldToScreenPos(Speaker.Object.WorldPosition).X;
        float usual = _text.Bubble.TailFrom.X, edge = MathF.Min(.5f, Corner / _text.Bubble.Rect.Local.Width);
        // The bubble must fit into the window: otherwise it would be pushed back, and its tail wouldn't point at the speaker.
        float most = Math.Clamp((speakerX - Margin) / area.Width, edge, 1 - edge);
        float least = Math.Clamp(1 - (App.Window.Size.X - Margin - speakerX) / area.Width, edge, most);
        PutTail(new[] { usual, edge, 1 - edge }
            .Select(tail => Math.Clamp(tail, least, most))
            .MinBy(tail => faces.Count((area with { X = speakerX - tail * area.Width }).Overlaps)));
    }

    /// <summary>Returns whether the visible bubble covers a point of the screen, in pixels.</summary>
    public bool Covers(Vector2 screenPoint) => Shown && Area.Contains(screenPoint);

    /// <summary>The area of the bubble and its name board, in screen pixels.</summary>
    RectF Area => RectF.FromCorners(_text.Rect.ScreenAt(0, 0), _text.Rect.ScreenAt(1, 1.1f));

    public Task Show()
    {
        _text.Appear();
        return Show(Speaker);
    }

    /// <summary>Shows the whole text at once, instead of letter by letter.</summary>
    /// <returns>False if the whole text was visible already.</returns>
    public bool ShowAll() => _text.ShowAll();

    /// <param name="share">The position of the tail, from 0 at the left end of the bubble to 1 at the right end.</param>
    void PutTail(float share)
    {
        _text.Bubble.TailFrom = new(share, 0);
        _text.Bubble.Rect.Anchor = Anchor.Center with { Pivot = _text.Bubble.TailFrom };
    }
}
