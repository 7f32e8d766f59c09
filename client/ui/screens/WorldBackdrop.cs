namespace Corvane.Gui;

/// <summary>Shows a blurred picture of the world behind large screens, so that the world itself needn't be drawn.</summary>
sealed class WorldBackdrop(List<UIScreen> openScreens)
{
    public const float Blur = .6f;

    /// <summary>The times in which the blurred picture fades in and out, in seconds.</summary>
    const float FadeTime = .7f, FadeOutTime = .14f;

    /// <summary>Takes a blurred picture of the world, even if the world isn't being drawn.</summary>
    public static RenderTarget Photograph() => Cameras.Instance?.Capture(CaptureView) ?? CaptureView();

    /// <summary>Stops drawing the world if an open screen covers it completely. Otherwise draws it again.</summary>
    public void UpdateWorldCamera() => Cameras.Instance?.SetWorldVisible(!openScreens.Exists(HidesWorld));

    /// <summary>Fades in a picture of the world behind a screen that opens. Does nothing if the screen has no <see cref="UIScreen.fade"/>.</summary>
    public void CreateFadeTexture(UIScreen screen)
    {
        if (screen.fade is not { } fade || Cameras.Instance is not { } cameras)
            return;
        fade.DisposeTexture();
        fade.Texture = cameras.Capture(screen.CaptureWorld);
        fade.Color = Color.White.Fade(0);
        fade.ColorTo(Color.White, FadeTime).InRealTime().OnEnd(isComplete =>
        {
            if (isComplete)
                UpdateWorldCamera();
        });
    }

    /// <summary>Draws the world again, unless another screen covers it, and fades out the picture. The screen must have left the open ones.</summary>
    public void Clear(UIScreen screen)
    {
        UpdateWorldCamera();
        screen.fade?.ColorTo(Color.White.Fade(0), FadeOutTime).InRealTime();
    }

    static RenderTarget CaptureView() => App.Graphics.Capture(Blur, withUI: false);

    /// <summary>Returns whether a screen covers the world with its picture or, if it has none, as a full screen.</summary>
    static bool HidesWorld(UIScreen screen) => screen.fade is { } picture
        ? screen.screenControlMode != UIScreen.ScreenControlMode.None && picture.Color.A >= 1
        : screen.screenControlMode == UIScreen.ScreenControlMode.Full && screen.opened;
}
