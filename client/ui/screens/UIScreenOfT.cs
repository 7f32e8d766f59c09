namespace Corvane.Gui;

/// <summary>A screen with a result. <c>await screen</c> returns it, or the default value if the player closed the screen without choosing anything.</summary>
/// <remarks>Code that awaits the screen continues before the screen below is active again.</remarks>
public abstract class UIScreen<T> : UIScreen
{
    T? _result;

    public new UIScreen<T> GetAwaiter() => this;

    public new T GetResult() => _result!;

    public void CloseWithResult(T result)
    {
        SetResultInternal(result);
        Close();
    }

    protected virtual void SetResultInternal(T result) => _result = result;

    protected internal override Task OnOpen()
    {
        _result = default;
        return base.OnOpen();
    }
}
