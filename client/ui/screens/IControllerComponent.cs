namespace Corvane.Gui;

/// <summary>Marks screens and the controllers of their states.</summary>
public interface IControllerComponent;
