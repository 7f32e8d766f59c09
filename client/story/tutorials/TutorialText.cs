using Corvane.Kit;

namespace Corvane.Story;

/// <summary>What somebody says: letter by letter, in a bubble with a board that names them.</summary>
public sealed class TutorialText : UIComponent, IUpdate
{
    const float UsualSize = 36;

    /// <summary>Seconds for which the sign to go on moves one way.</summary>
    const float NudgeTime = .5f;

    readonly Label _words;
    readonly LText _textField;
    readonly TitleBoard _characterField;
    readonly UIComponent _anyTapContainer;
    readonly CanvasGroup _group = new();
    Tween? _nudge;

    /// <param name="size">Of the letters.</param>
    public TutorialText(float size = UsualSize)
    {
        float scale = size / UsualSize;
        _words = Lettering.Sentence("", size);
        _textField = new(_words) { typewriter = true, OnTypeEffectComplete = EndPrint };
        _characterField = new("", size, 190 * scale) { Rect = { Anchor = Anchor.TopLeft with { Pivot = new(0, .5f) }, Position = new(40 * scale, 2), IgnoresLayout = true } };
        _anyTapContainer = Badge.Sign("next", Tone.Leaf, 27 * scale);
        _anyTapContainer.Rect.Anchor = Anchor.BottomRight with { Pivot = new(.5f) };
        _anyTapContainer.Rect.Position = new(-34 * scale, 6);
        _anyTapContainer.Rect.IgnoresLayout = true;
        Bubble = new(_words) { TailLength = 44 * scale, Radius = 40 * scale, Padding = new(44 * scale, 54 * scale, 44 * scale, 38 * scale) };
        Bubble.Add(_characterField, _anyTapContainer);
        Bubble.Object.Add(_group);
        Bubble.Object.Add(this);
    }

    public Bubble Bubble { get; }

    /// <summary>Letters are still coming.</summary>
    bool IsTyping => _words.Typed is { } typed && typed < _words.CharacterCount;

    /// <summary>The words, or the sign to go on, lie at that point of the screen.</summary>
    public bool IsAt(Vector2 point) => Bubble.Rect.ContainsScreen(point) || _anyTapContainer.Rect.ContainsScreen(point);

    /// <param name="text">What is said.</param>
    /// <param name="character">By whom.</param>
    /// <param name="width">Of the longest line.</param>
    public void Show(LString text, CharacterData? character, float width)
    {
        // All of it counts for the size of the bubble.
        _words.Text = text.ToString();
        _words.FitWidth(width);
        StartPrint();
        _textField.typewriter = true;
        _textField.text = text;
        _characterField.Object.Active = character != null;
        if (character != null)
            _characterField.Localized(character.caption);
    }

    /// <returns>False when all the words were there already.</returns>
    public bool ShowAll()
    {
        if (!IsTyping)
            return false;
        _textField.typewriter = false;
        _textField.LstringChange();
        EndPrint();
        return true;
    }

    public void Update()
    {
        if (IsTyping)
            SoundConfig.C.typeWords.PlayOnceInUI(isSingle: true);
    }

    public void Appear() => this.Animate(.8f, 1, .2f, scale => Object.Scale = new(scale), Ease.OutBack).InRealTime();

    /// <summary>Whoever speaks may stay without them.</summary>
    public void SetVisible(bool visible) => _group.FadeTo(visible ? 1 : 0, visible ? 0 : .12f).InRealTime();

    /// <summary>Any click goes on.</summary>
    public void SetAnyTapActive(bool active) => _anyTapContainer.Object.Active = active;

    void StartPrint()
    {
        _nudge?.Kill();
        _anyTapContainer.Rect.Shift = default;
    }

    /// <summary>All words are there. The sign to go on draws attention.</summary>
    void EndPrint()
    {
        _nudge?.Kill();
        _nudge = this.Animate(0, 1, NudgeTime, way => _anyTapContainer.Rect.Shift = new(8 * way, 0), Ease.InOutSine).InRealTime().Repeat(backAndForth: true);
    }
}
