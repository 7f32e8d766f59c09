namespace Corvane.Story;

/// <summary>A speech bubble with the name of the speaker. The text appears letter by letter.</summary>
public sealed class TutorialText : Bubble, IUpdate
{
    const float UsualSize = 36;

    readonly Label _label;
    readonly LText _textField;

    /// <summary>The board with the name of the speaker, on the upper edge of the bubble.</summary>
    readonly TitleBoard _characterField;

    /// <summary>The icon that asks the player to click, on the lower edge of the bubble.</summary>
    readonly UIComponent _anyTapContainer;

    readonly CanvasGroup _group = new();
    Tween? _nudge;

    /// <param name="size">The font size. The bubble and its parts have sizes that are proportional to it.</param>
    public TutorialText(float size = UsualSize)
    {
        float scale = size / UsualSize;
        TailLength = 44 * scale;
        Radius = 40 * scale;
        Padding = new(44 * scale, 54 * scale, 44 * scale, 38 * scale);
        _label = Lettering.Sentence("", size);
        _textField = new(_label) { OnTypeEffectComplete = EndPrint };
        _characterField = new("", size, 190 * scale)
        {
            Rect = { Anchor = Anchor.TopLeft with { Pivot = new(0, .5f) }, Position = new(40 * scale, 2), IgnoresLayout = true }
        };
        _anyTapContainer = Badge.Sign("next", Tone.Leaf, 27 * scale).On(Anchor.BottomRight, 34 * scale, 6);
        _anyTapContainer.Rect.IgnoresLayout = true;
        With = [_group];
        Children = [_label, _characterField, _anyTapContainer];
    }

    bool IsTyping => _label.Typed is { } typed && typed < _label.CharacterCount;

    /// <summary>Returns whether the bubble, or its icon that asks for a click, is at a point of the screen, in pixels.</summary>
    public bool IsAt(Vector2 point) => Rect.ContainsScreen(point) || _anyTapContainer.Rect.ContainsScreen(point);

    /// <param name="character">The character who speaks. With null, the bubble shows no name.</param>
    /// <param name="width">The maximum width of a line, in UI units.</param>
    public void Show(LString text, CharacterData? character, float width)
    {
        _characterField.Object.Active = character != null;
        _characterField.Localized(character?.caption);
        _label.MaxWidth = width;
        StartPrint(text);
    }

    /// <summary>Shows the whole text at once, instead of letter by letter. Returns false if the whole text was visible already.</summary>
    public bool ShowAll()
    {
        if (!IsTyping)
            return false;
        _textField.EndTyping();
        EndPrint();
        return true;
    }

    public void Update()
    {
        if (IsTyping)
            SoundConfig.C.typeWords.PlayOnceInUI(isSingle: true);
    }

    public void Appear() => this.Animate(.8f, 1, .2f, scale => Object.Scale = new(scale), Ease.OutBack).InRealTime();

    /// <summary>Shows the bubble at once, or fades it out. The picture of the speaker isn't a part of it.</summary>
    public void SetVisible(bool visible) => _group.FadeTo(visible ? 1 : 0, visible ? 0 : .12f).InRealTime();

    public void SetAnyTapActive(bool active) => _anyTapContainer.Object.Active = active;

    void StartPrint(LString text)
    {
        _nudge?.Kill();
        _anyTapContainer.Rect.Shift = default;
        // _textField shows the text only when the bubble is part of a scene. The caller may need the final size of the bubble before that.
        _label.Text = text.ToString();
        _textField.typewriter = true;
        _textField.text = text;
    }

    /// <summary>Moves the icon that asks for a click to and fro. Called when the whole text is visible, and again if the language changes.</summary>
    void EndPrint()
    {
        _nudge?.Kill();
        _nudge = this.Animate(0, 8, .5f, x => _anyTapContainer.Rect.Shift = new(x, 0), Ease.InOutSine).InRealTime().Repeat(backAndForth: true);
    }
}
