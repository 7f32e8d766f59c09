namespace Corvane.Gui;

/// <summary>Represents a type of screen in the methods of <see cref="ScreenExtensions"/>. Returned by <see cref="ScreenController.Screen{T}"/>.</summary>
public readonly struct ScreenScope<T> where T : UIScreen;
