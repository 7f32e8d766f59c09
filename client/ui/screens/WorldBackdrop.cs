namespace Corvane.Gui;

/// <summary>Shows a blurred picture of the world behind large screens, so that the world itself needn't be drawn.</summary>
/// <param name="stack">The open screens.</param>
sealed class WorldBackdrop(List<UIScreen> stack)
{
    public const float Blur = .6f;

    /// <summary>The times in which the blurred picture fades in and out, in seconds.</summary>
    const float FadeTime = .7f, FadeOutTime = .14f;

    /// <summary>Takes a blurred picture of the world, even if the world isn't being drawn.</summary>
    public static RenderTarget Photograph() => Photograph(() => App.Graphics.Capture(Blur, withUI: false));

    /// <summary>Stops drawing the world if an open screen covers it completely. Otherwise draws it again.</summary>
    public void UpdateWorldCamera() => Cameras.Instance?.SetWorldVisible(!stack.Exists(HidesWorld));

    public void CreateFadeTexture(UIScreen screen)
    {
        if (screen.fade is not { } fade || Cameras.Instance == null)
            return;
        fade.DisposeTexture();
        fade.Texture = Photograph(screen.CaptureWorld);
        fade.Color = Color.White.Fade(0);
        fade.ColorTo(Color.White, FadeTime).InRealTime().OnEnd(ended =>
        {
            if (ended)
                UpdateWorldCamera();
        });
    }

    /// <summary>Draws the world again, unless another screen covers it, and fades out the blurred picture. Called when the screen starts to close.</summary>
    public void Clear(UIScreen screen)
    {
        UpdateWorldCamera();
        screen.fade?.ColorTo(Color.White.Fade(0), FadeOutTime).InRealTime();
    }

    static RenderTarget Photograph(Func<RenderTarget> capture) => Cameras.Instance is { } cameras ? cameras.Capture(capture) : capture();

    static bool HidesWorld(UIScreen screen) => screen.screenControlMode switch
    {
        UIScreen.ScreenControlMode.None => false,
        UIScreen.ScreenControlMode.Full when screen.fade == null => screen.opened,
        _ => screen.fade is { Color.A: >= 1 },
    };
}
