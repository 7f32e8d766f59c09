namespace Corvane.Gui;

/// <summary>Controls one state of a <see cref="UIObject"/>, which calls it when the state begins and ends.</summary>
public abstract class ObjectStateController : UIObject, IControllerComponent
{
    public virtual void Activate(UIObject parent) { }

    public virtual void Deactivate() { }
}

/// <summary>Controls one state of a <see cref="UIObject"/> whose type is <typeparamref name="T"/>.</summary>
public abstract class ObjectStateController<T> : ObjectStateController where T : UIObject
{
    public T? parent { get; set; }

    public sealed override void Activate(UIObject parent)
    {
        this.parent = parent as T;
        Activate(this.parent);
    }

    /// <summary>Called when the state begins.</summary>
    /// <param name="parent">The object that has the state, or null if it isn't a <typeparamref name="T"/>.</param>
    public virtual void Activate(T? parent) { }
}
