namespace Engine;

/// <summary>Draws each frame and shows it in the window. Also makes copies of frames, such as screenshots or the blurred background of a screen.</summary>
sealed class WindowPicture(FramePainter painter) : IDisposable
{
    /// <summary>The screenshots to take of the next frame.</summary>
    readonly List<(TaskCompletionSource<Bitmap> Done, float Scale)> _screenshots = [];

    /// <summary>The last frame, or null before the first one. It is replaced when the window gets another size.</summary>
    RenderTarget? _frame;

    /// <summary>Draws a frame, shows it, and takes the screenshots that were requested since the last one.</summary>
    /// <param name="width">The width of the window, in pixels.</param>
    /// <param name="height">The height of the window, in pixels.</param>
    public void Draw(int width, int height)
    {
        painter.Device.DeleteFreed();
        painter.Device.ResetCounts();
        painter.Pool.FreeUnused();
        if (_frame == null || _frame.Size != (width, height))
        {
            _frame?.Dispose();
            _frame = new(width, height) { Name = "Frame" };
        }
        painter.DrawFrame(_frame);
        _frame.Present(painter.Device, _frame.Size);
        TakeScreenshots(_frame);
    }

    /// <summary>Returns a copy of the last frame, or null before the first one.</summary>
    /// <inheritdoc cref="Graphics.Capture"/>
    public RenderTarget? Capture(float blur, bool withUI)
    {
        if (_frame == null)
            return null;
        if (withUI)
            return Copy(_frame, blur);
        using var world = painter.Pool.Borrow(_frame.Width, _frame.Height, TargetFormat.ColorDepth);
        // A blurred picture needs no antialiasing.
        painter.DrawFrame(world, withUI: false, isPhoto: blur == 0);
        return Copy(world, blur);
    }

    /// <summary>Draws a new frame without showing it, and returns it. Returns null before the first frame, because the size isn't known yet.</summary>
    public RenderTarget? CaptureNewFrame()
    {
        if (_frame == null)
            return null;
        AppHost.Current.Layout.Settle();
        using var view = painter.Pool.Borrow(_frame.Width, _frame.Height, TargetFormat.ColorDepth);
        painter.DrawFrame(view);
        return Copy(view);
    }

    /// <inheritdoc cref="Graphics.ScreenshotAsync"/>
    public Task<Bitmap> ScreenshotAsync(float scale)
    {
        var done = new TaskCompletionSource<Bitmap>();
        _screenshots.Add((done, scale));
        return done.Task;
    }

    public void Dispose() => _frame?.Dispose();

    RenderTarget Copy(RenderTarget picture, float blur = 0) => blur > 0 ? painter.Pictures.Blur(picture, blur) : painter.Pictures.Duplicate(picture);

    void TakeScreenshots(RenderTarget frame)
    {
        // A copy, because the code that awaits a screenshot may ask for the next one at once.
        var due = _screenshots.ToArray();
        _screenshots.Clear();
        foreach (var (done, scale) in due)
        {
            using var picture = painter.Pool.Borrow(
                Math.Max(1, (int)(frame.Width * scale)), Math.Max(1, (int)(frame.Height * scale)), TargetFormat.Color);
            painter.Pictures.Copy(frame, picture);
            done.SetResult(picture.Read());
        }
    }
}
