namespace Corvane.Gui;

/// <summary>Does the work of one state of a <see cref="UIObject"/>, which tells it when the state begins and ends.</summary>
public abstract class ObjectStateController : UIObject, IControllerComponent
{
    public virtual void Activate(UIObject parent) { }

    public virtual void Deactivate() { }
}

/// <summary>One that knows whose state it is.</summary>
public abstract class ObjectStateController<T> : ObjectStateController where T : UIObject
{
    public T? parent { get; set; }

    public sealed override void Activate(UIObject parent)
    {
        this.parent = parent as T;
        Activate(this.parent);
    }

    /// <param name="parent">Null if the object is of another kind.</param>
    public virtual void Activate(T? parent) { }
}
