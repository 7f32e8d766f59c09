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
        PutTail(isLeft ? .74f : .26f);
        _text.Rect.Position = new(0, _text.TailLength);
        Object.AddChild(_text);
        speaker.ui.AddUI(this, speaker.Bounds.Max.Y * speaker.Object.Scale.Y + .12f, _text);
    }

    public CharacterBehaviour Speaker { get; }

    /// <summary>The area of the bubble in screen pixels. At the top, it includes a part of the board with the speaker's name.</summary>
    public RectF Area => RectF.FromCorners(_text.Rect.ScreenAt(0, 0), _text.Rect.ScreenAt(1, 1.1f));

    public override bool HideOnScenario => false;

    public override bool DestroyOnClose => true;

    /// <summary>Shows that the player has finished reading: the bubble becomes yellow, without the icon that asks for a click.</summary>
    public void MarkAsRead()
    {
        _text.Color = Palette.Butter;
        _text.SetAnyTapActive(false);
    }

    /// <summary>Moves the bubble sideways if it would hide a face or a lantern's light. Its tail stays on the speaker.</summary>
    /// <param name="areas">The areas of the faces and lights, in screen pixels.</param>
    public void MakeRoomFor(RectF[] areas)
    {
        // The bubble may still be growing. Its final size is needed here.
        _text.Object.Scale = Vector3.One;
        Rect.LayoutNow();
        var area = Area;
        float speakerX = WorldController.Instance!.WorldToScreenPos(Speaker.Object.WorldPosition).X;
        // The positions that the tail can have along the bubble: the usual one, and one near each end.
        float left = MathF.Min(.5f, Corner / _text.Rect.Local.Width), right = 1 - left;
        float[] tails = [_text.TailFrom.X, left, right];
        PutTail(tails.Select(KeepInWindow).MinBy(CountHidden));
        // The caller compares the new area with those of other bubbles.
        Rect.LayoutNow();

        // The bubble must fit into the window: otherwise it would be pushed back, and its tail wouldn't point at the speaker.
        float KeepInWindow(float tail)
        {
            // The tail's position is also the share of the bubble that is left of the speaker.
            float spaceOnLeft = speakerX - Margin, spaceOnRight = App.Window.Size.X - Margin - speakerX;
            float most = Math.Clamp(spaceOnLeft / area.Width, left, right);
            float least = Math.Clamp(1 - spaceOnRight / area.Width, left, most);
            return Math.Clamp(tail, least, most);
        }

        int CountHidden(float tail) => areas.Count((area with { X = speakerX - tail * area.Width }).Overlaps);
    }

    public Task Show()
    {
        _text.Appear();
        return Show(Speaker);
    }

    /// <inheritdoc cref="TutorialText.ShowAll"/>
    public bool ShowAll() => _text.ShowAll();

    /// <summary>Moves the bubble so that its tail begins at another position, from 0 at the bubble's left end to 1 at the right end.</summary>
    void PutTail(float position)
    {
        _text.TailFrom = new(position, 0);
        _text.Rect.Anchor = Anchor.Center with { Pivot = _text.TailFrom };
    }
}
