using Corvane.Gui.World;
using Corvane.Kit;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

/// <summary>What somebody in a scene says, over their head.</summary>
public sealed class SceneBubble : EntityTooltipBase
{
    const float MaxWidth = 420, FontSize = 30;

    /// <summary>The tail comes no nearer to the end of the bubble.</summary>
    const float Corner = 56;

    /// <summary>To the edge of the window, in pixels.</summary>
    const float Margin = 20;

    readonly TutorialText _text = new(FontSize);

    /// <param name="speaker">Who says it.</param>
    /// <param name="text">The words.</param>
    /// <param name="isLeft">It lies more to the left of them.</param>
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

    /// <summary>Somebody else speaks now.</summary>
    public bool IsSaid
    {
        set
        {
            _text.Bubble.Color = value ? Palette.Butter : Palette.White;
            _text.SetAnyTapActive(!value);
        }
    }

    /// <summary>One would hide a part of the other.</summary>
    public bool Overlaps(SceneBubble other)
    {
        Rect.LayoutNow();
        other.Rect.LayoutNow();
        return Area.Overlaps(other.Area);
    }

    /// <param name="face">On the screen, in pixels.</param>
    public bool Hides(RectF face) => Area.Overlaps(face);

    /// <summary>Moves aside, as far as its tail allows, if it would hide somebody's face or a light.</summary>
    /// <param name="faces">What shall be seen, in pixels of the screen.</param>
    public void MakeRoomFor(RectF[] faces)
    {
        // It still grows, but needs its whole room.
        _text.Object.Scale = Vector3.One;
        Rect.LayoutNow();
        var area = Area;
        float place = WorldController.Instance!.WorldToScreenPos(Speaker.Object.WorldPosition).X;
        float usual = _text.Bubble.TailFrom.X, edge = MathF.Min(.5f, Corner / _text.Bubble.Rect.Local.Width);
        // The edge of the window would push the words back, and their tail away from who says them.
        float most = Math.Clamp((place - Margin) / area.Width, edge, 1 - edge);
        float least = Math.Clamp(1 - (App.Window.Size.X - Margin - place) / area.Width, edge, most);
        PutTail(new[] { usual, edge, 1 - edge }.Select(tail => Math.Clamp(tail, least, most)).MinBy(tail => faces.Count((area with { X = place - tail * area.Width }).Overlaps)));
    }

    /// <summary>It would hide what the player sees there.</summary>
    public bool Covers(Vector2 screenPoint) => Shown && Area.Contains(screenPoint);

    /// <summary>Pixels of the screen, with the board.</summary>
    RectF Area => RectF.FromCorners(_text.Rect.ScreenAt(0, 0), _text.Rect.ScreenAt(1, 1.1f));

    public Task Show()
    {
        _text.Appear();
        return Show(Speaker);
    }

    /// <returns>False when all the words were there already.</returns>
    public bool ShowAll() => _text.ShowAll();

    /// <param name="share">Of the bubble's width that lies left of the speaker.</param>
    void PutTail(float share)
    {
        _text.Bubble.TailFrom = new(share, 0);
        _text.Bubble.Rect.Anchor = Anchor.Center with { Pivot = _text.Bubble.TailFrom };
    }
}
