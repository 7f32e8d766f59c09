using Corvane.Services;
using Corvane.Shell;

namespace Cheats;

/// <summary>Shows the frame rate and the memory use.</summary>
public sealed class FpsCounter() : StatusDisplay("FPS")
{
    /// <summary>The frame rate above which movements look smooth, so that the display marks the values as good.</summary>
    const float Threshold = 29;

    /// <summary>The number of frames since the last update of the display, and their total duration in seconds.</summary>
    int _frames;
    double _time;

    protected override void Count()
    {
        // Frames don't count while the game is paused.
        if (App.Clock.Delta <= 0)
            return;
        _frames++;
        _time += App.Clock.RealDelta;
    }

    protected override (string Text, bool IsGood) Read()
    {
        double fps = _time > 0 ? _frames / _time : 0;
        double frameTime = _frames > 0 ? _time / _frames * 1000 : 0;
        _frames = 0;
        _time = 0;
        string text = $"""
            FPS: {fps:0.#}
            AllocatedMemory: {(int)MemoryController.AllocatedMemory} Mb
            ReservedMemory: {(int)MemoryController.ReservedMemory} Mb
            Frame: {frameTime:F2} ms
            Frames: {App.Clock.Frame}
            """;
        return (text, fps > Threshold);
    }
}
