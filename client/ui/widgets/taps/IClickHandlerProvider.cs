namespace Corvane.Gui;

/// <summary>Provides the component that handles all clicks on its object.</summary>
public interface IClickHandlerProvider
{
    ClickHandler? ClickHandler { get; }
}
