namespace Corvane.Gui;

/// <summary>What large screens show of the world behind them: a blurred picture, so that the world itself need not be drawn.</summary>
/// <param name="stack">The open screens.</param>
sealed class WorldBackdrop(List<UIScreen> stack)
{
    public const float Blur = .6f;

    /// <summary>Seconds in which it blurs and clears.</summary>
    const float FadeTime = .7f, FadeOutTime = .14f;

    /// <summary>The blurred world, also while it isn't drawn.</summary>
    public static RenderTarget Photograph() => Photograph(() => App.Graphics.Capture(Blur, withUI: false));

    /// <summary>The world is drawn unless an open screen covers all of it.</summary>
    public void UpdateWorldCamera() => Cameras.Instance?.SetWorldVisible(!stack.Exists(HidesWorld));

    public void CreateFadeTexture(UIScreen screen)
    {
        if (screen.fade is not { } fade || Cameras.Instance == null)
            return;
        screen.ReleaseFade();
        fade.Texture = Photograph(screen.CaptureWorld);
        fade.Color = Color.White.Fade(0);
        fade.ColorTo(Color.White, FadeTime).InRealTime().OnEnd(ended =>
        {
            if (ended)
                UpdateWorldCamera();
        });
    }

    /// <summary>The world is back before the screen has gone.</summary>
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
