namespace Engine;

/// <summary>A bare rectangle to hold others.</summary>
public sealed class Panel : UIComponent
{
}
