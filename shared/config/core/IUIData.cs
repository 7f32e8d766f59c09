namespace Corvane;

/// <summary>Something with an icon and a name, which lists and tooltips can show.</summary>
public interface IUIData
{
    Icon icon { get; }
    LString caption { get; }
}
