namespace Corvane.Story;

/// <summary>The character who speaks in a tutorial: a large figure in a lower corner of the screen, or a small portrait.</summary>
sealed class SpeakerPicture : UIComponent
{
    readonly Image _figure = new() { KeepsAspect = true, Rect = { Size = new(1060), Anchor = Anchor.BottomLeft with { Pivot = new(.5f, 0) } } };
    readonly Panel _portrait = new() { Rect = { Size = default, Anchor = Anchor.BottomLeft } };
    readonly NewestLoad _loading = new();
    bool _isLeft;

    public SpeakerPicture()
    {
        this.In(Anchor.Fill);
        Children = [_figure, _portrait];
        // The figure looks as if breathing. It faces the text, so it is mirrored on the left.
        _figure.Animate(0, 1, 1.5f, breath => _figure.Object.Scale = new(_isLeft ? -1 : 1, 1 + .01f * breath, 1), Ease.InOutSine)
            .InRealTime().Repeat(backAndForth: true);
    }

    /// <summary>Shows another character at the same position.</summary>
    public void SetImage(CharacterData character)
    {
        _loading.Cancel();
        _figure.Sprite = null;
        _portrait.Object.DestroyChildren();
        if (App.Assets.Find<Sprite>(character.icon.guid) is { } face)
            _portrait.Object.AddChild(new Portrait(face, Tone.Honey.Light, TutorialPlaces.PortraitRadius));
        if (!character.full.IsNull())
            _loading.Show(this, App.Assets.LoadAsync<Sprite>(character.full.guid), figure => _figure.Sprite = figure).Forget();
    }

    /// <summary>Moves the character to a position on the screen, which also decides between the figure and the portrait.</summary>
    public void MoveTo(TutorialPlaces.Layout layout)
    {
        _isLeft = layout.Place.IsLeft;
        _figure.Enabled = layout.Place.Look == TutorialPlaces.Look.Figure;
        _portrait.Object.Active = !_figure.Enabled;
        _figure.Rect.Position = _portrait.Rect.Position = layout.Person;
    }

    public void SlideIn() => _figure.Animate(_isLeft ? -80 : 80, 0, .26f, x => _figure.Rect.Shift = new(x, 0), Ease.OutBack).InRealTime();
}
