namespace Corvane.Gui;

/// <summary>A component that can be active, inactive or disabled.</summary>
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
