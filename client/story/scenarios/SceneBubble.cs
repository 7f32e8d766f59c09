using Corvane.Gui.World;
using Corvane.Kit;
using Corvane.Streets;

namespace Corvane.Story;

/// <summary>What somebody in a scene says, over their head.</summary>
public sealed class SceneBubble : EntityTooltipBase
{
    const float MaxWidth = 420, FontSize = 30, Tail = 34;

    readonly Label _label = Lettering.Sentence("", FontSize);
    readonly UIComponent _next = Badge.Sign("next", Tone.Leaf, 22);
    readonly LText _words;
    readonly Bubble _bubble;

    /// <param name="speaker">Who says it.</param>
    /// <param name="text">The words.</param>
    /// <param name="isLeft">It lies more to the left of them.</param>
    public SceneBubble(CharacterBehaviour speaker, LString text, bool isLeft)
    {
        Speaker = speaker;
        _words = new(_label) { typewriter = true, text = text };
        _label.Text = text.ToString();
        _label.FitWidth(MaxWidth);
        var name = new TitleBoard("", 28, 130) { Rect = { Anchor = Anchor.TopLeft with { Pivot = new(0, .5f) }, Position = new(30, 2), IgnoresLayout = true } };
        name.Localized(speaker.data.caption);
        _next.Rect.Anchor = Anchor.BottomRight with { Pivot = new(.5f) };
        _next.Rect.Position = new(-24, 4);
        _next.Rect.IgnoresLayout = true;
        _bubble = new Bubble(_label) { TailFrom = new(isLeft ? .74f : .26f, 0), TailLength = Tail, Radius = 32, Padding = new(34, 42, 34, 30) };
        _bubble.Add(name, _next);
        _bubble.Rect.Anchor = Anchor.Center with { Pivot = new(_bubble.TailFrom.X, 0) };
        _bubble.Rect.Position = new(0, Tail);
        Object.AddChild(_bubble);
        speaker.ui.AddUI(this, speaker.Bounds.Max.Y * speaker.Object.Scale.Y + .12f, _bubble);
    }

    public CharacterBehaviour Speaker { get; }

    public override bool HideOnScenario => false;

    public override bool DestroyOnClose => true;

    /// <summary>Somebody else speaks now.</summary>
    public bool IsSaid
    {
        set
        {
            _bubble.Color = value ? Palette.Butter : Palette.White;
            _next.Object.Active = !value;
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
    RectF Area => RectF.FromCorners(_bubble.Rect.ScreenAt(0, 0), _bubble.Rect.ScreenAt(1, 1.1f));

    public Task Show()
    {
        _bubble.Animate(.8f, 1, .2f, scale => _bubble.Object.Scale = new(scale), Ease.OutBack).InRealTime();
        return Show(Speaker);
    }

    /// <returns>False when all the words were there already.</returns>
    public bool ShowAll()
    {
        if (_label.Typed == null)
            return false;
        _words.typewriter = false;
        _words.LstringChange();
        return true;
    }
}
