namespace Corvane.Gui;

/// <summary>Covers everything while the scene behind it changes. A fade that begins half-way through another goes on from there.</summary>
public sealed class ScreenFade : UIComponent
{
    /// <summary>Opacity a second.</summary>
    const float fadeSpeed = 4;

    readonly CanvasGroup _group = new() { Alpha = 0 };
    readonly Picture _image = new() { Color = Color.Black };

    public ScreenFade()
    {
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
        With = [new Canvas { SortingOrder = CanvasOrder.Fade }, _group, _image];
        Object.Active = false;
    }

    /// <summary>What it covers the view with. Null is black.</summary>
    public Texture? texture
    {
        set
        {
            _image.Texture = value;
            _image.Color = value == null ? Color.Black : Color.White;
        }
    }

    /// <summary>Uncovers the view. It can be used as soon as it is seen.</summary>
    public async Task FadeIn()
    {
        _group.TakesPointers = false;
        if (await _group.FadeTo(0, _group.Alpha / fadeSpeed, Ease.Linear).InRealTime().Ended)
            Object.Active = false;
    }

    /// <summary>Covers the view while something else takes its place.</summary>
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

    /// <summary>Covers the view.</summary>
    public Task FadeOut()
    {
        Object.Active = _group.TakesPointers = true;
        return _group.FadeTo(1, (1 - _group.Alpha) / fadeSpeed, Ease.Linear).InRealTime().Ended;
    }
}
