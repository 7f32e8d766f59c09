namespace Corvane.Gui;

/// <summary>Something that can be chosen or can't be used.</summary>
public abstract class UISimpleObject : UIComponent
{
    public enum State { disabled, inactive, active }

    public Signal OnStateChanged { get; } = new();

    public State state
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OnStateChanged.Raise();
        }
    }
}
