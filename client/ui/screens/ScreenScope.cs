namespace Corvane.Gui;

/// <summary>Names a screen for the calls of <see cref="ScreenExtensions"/>.</summary>
public readonly struct ScreenScope<T> where T : UIScreen;
