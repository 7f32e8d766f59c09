namespace Corvane;

/// <summary>Something that lists and tooltips can show by a picture and a name.</summary>
public interface IUIData
{
    Icon icon { get; }
    LString caption { get; }
}
