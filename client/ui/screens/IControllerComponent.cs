namespace Corvane.Gui;

/// <summary>A marker interface for screens and the controllers of their states.</summary>
public interface IControllerComponent;
