namespace Corvane.Gui;

/// <summary>Calls different methods for short and long taps: <c>new LongTapHandlerDefault { OnShortTap = Choose, OnLongTap = Explain }</c>.</summary>
public sealed class LongTapHandlerDefault : LongTapHandler
{
    public Action? OnLongTap { get; set; }
    public Action? OnShortTap { get; set; }

    protected override void HandleLongTap() => OnLongTap?.Invoke();

    protected override void HandleShortTap() => OnShortTap?.Invoke();
}
