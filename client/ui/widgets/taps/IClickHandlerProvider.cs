namespace Corvane.Gui;

/// <summary>Names the part of its object that takes the clicks meant for all of it.</summary>
public interface IClickHandlerProvider
{
    ClickHandler? ClickHandler { get; }
}
