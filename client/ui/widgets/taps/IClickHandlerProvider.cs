namespace Corvane.Gui;

/// <summary>A component that creates the <see cref="Gui.ClickHandler"/> of its object, instead of letting <see cref="ClickExtensions"/> add one.</summary>
public interface IClickHandlerProvider
{
    ClickHandler? ClickHandler { get; }
}
