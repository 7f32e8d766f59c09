namespace Corvane;

/// <summary>Something that players see with an icon and a name.</summary>
public interface IUIData
{
    Icon icon { get; }
    LString caption { get; }
}
