namespace Corvane.Gui;

/// <summary>Something that can be chosen or can't be used.</summary>
public abstract class UISimpleObject : UIComponent
{
    public enum State { disabled, inactive, active }

    public event Action? OnStateChanged;

    public State state
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OnStateChanged?.Invoke();
        }
    }
}
