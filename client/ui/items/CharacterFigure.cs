namespace Corvane.Gui;

/// <summary>Shows a character from head to foot, as soon as the picture has loaded. The lower edge of the rectangle is at the character's feet.</summary>
public sealed class CharacterFigure : UIComponent
{
    readonly NewestLoad _pictures = new();

    /// <summary>The character who is visible now. Null while a picture is loading, or if there is nobody to show.</summary>
    CharacterData? _shown;

    /// <param name="size">The width and height of the picture, in UI units.</param>
    public CharacterFigure(float size) => Rect.Size = new(size);

    /// <summary>Whether the picture is mirrored, so that the character looks in the opposite direction.</summary>
    public bool IsMirrored { get; init; }

    /// <summary>Replaces the character. Completes when the new one is visible.</summary>
    /// <param name="person">The new character, or null to show nobody.</param>
    public async Task Show(CharacterData? person)
    {
        // A character from an earlier call, whose picture is still loading, must not appear any more.
        _pictures.Cancel();
        if (person == _shown)
            return;
        _shown = null;
        Object.DestroyChildren();
        if (person == null || person.full.IsNull())
            return;
        await _pictures.Show(this, App.Assets.LoadAsync<Sprite>(person.full.guid), picture =>
        {
            this.Add(new Figure(picture, Rect.Size.X) { IsMirrored = IsMirrored });
            _shown = person;
        });
    }
}
