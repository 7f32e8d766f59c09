namespace Corvane.Gui;

/// <summary>A screen that answers something. <c>await screen</c> gives the answer, or the default value when the player only closed it.</summary>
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
