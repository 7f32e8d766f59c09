namespace Engine;

/// <summary>An invisible rectangle that only holds children and other components.</summary>
public sealed class Panel : UIComponent
{
}
