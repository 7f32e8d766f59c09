namespace Corvane.Gui;

/// <summary>Covers the view, usually while a screen behind it is replaced. A new fade starts from the current opacity.</summary>
public sealed class ScreenFade : UIComponent
{
    /// <summary>The change of the opacity per second.</summary>
    const float fadeSpeed = 4;

    readonly CanvasGroup _group = new() { Alpha = 0 };
    readonly Picture _image = new() { Color = Color.Black };

    public ScreenFade()
    {
        this.In(Anchor.Fill);
        With = [new Canvas { SortingOrder = CanvasOrder.Fade }, _group, _image];
        Object.Active = false;
    }

    /// <summary>The texture that covers the view. Null covers it with black.</summary>
    public Texture? texture
    {
        set
        {
            _image.Texture = value;
            _image.Color = value == null ? Color.Black : Color.White;
        }
    }

    /// <summary>Uncovers the view. The player can click it immediately, even while the cover is still fading out.</summary>
    public async Task FadeIn()
    {
        _group.TakesPointers = false;
        // False if another fade has begun in the meantime.
        bool isUncovered = await _group.FadeTo(0, _group.Alpha / fadeSpeed, Ease.Linear).InRealTime().Ended;
        if (isUncovered)
            Object.Active = false;
    }

    /// <summary>Covers the view, makes a change, and uncovers the view again.</summary>
    public async Task Over(Func<Task> change)
    {
        await FadeOut();
        try
        {
            await change();
        }
        finally
        {
            if (!IsDestroyed)
                await FadeIn();
        }
    }

    /// <summary>Covers the view. Completes when nothing behind it is visible any more.</summary>
    public Task FadeOut()
    {
        Object.Active = _group.TakesPointers = true;
        return _group.FadeTo(1, (1 - _group.Alpha) / fadeSpeed, Ease.Linear).InRealTime().Ended;
    }
}
