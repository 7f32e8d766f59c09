using Corvane.Gui.World;
using Corvane.Kit;
using Corvane.Streets;

namespace Corvane.Story;

/// <summary>What somebody in a scene says, over their head.</summary>
public sealed class SceneBubble : EntityTooltipBase
{
    const float MaxWidth = 420, FontSize = 30;

    readonly TutorialText _text = new(FontSize);

    /// <param name="speaker">Who says it.</param>
    /// <param name="text">The words.</param>
    /// <param name="isLeft">It lies more to the left of them.</param>
    public SceneBubble(CharacterBehaviour speaker, LString text, bool isLeft)
    {
        Speaker = speaker;
        _text.Show(text, speaker.data, MaxWidth);
        var bubble = _text.Bubble;
        bubble.TailFrom = new(isLeft ? .74f : .26f, 0);
        bubble.Rect.Anchor = Anchor.Center with { Pivot = new(bubble.TailFrom.X, 0) };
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
        RectF mine = Area, its = other.Area;
        return mine.X < its.Right && its.X < mine.Right && mine.Y < its.Top && its.Y < mine.Top;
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
}
