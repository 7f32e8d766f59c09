/*
 * Joins the current texts of its parts at each ToString call, and passes on their change
 * notifications. While it has listeners itself, it is subscribed to each part, so a change in one
 * part reaches them through LstringChange.
 */
namespace Corvane;

/// <summary>A text that consists of several other texts, one after the other.</summary>
public sealed class LConcat(LString[] strings) : LMutString, ILStringListener
{
    public override ILkey? keySource => null;

    public static implicit operator LConcat(LString[] strings) => new(strings);

    public override string ToString() => string.Concat<LString?>(strings);

    /// <summary>
    /// Notifies nobody itself: a part that takes the data, such as an LParamString, reports the
    /// change through LstringChange.
    /// </summary>
    public override void SetData<T>(T data)
    {
        foreach (var part in strings)
            part.SetData(data);
    }

    public void LstringChange() => DispatchChanges();

    protected override void SubscribeInternal()
    {
        foreach (var part in strings)
            part.Subscribe(this);
    }

    protected override void UnsubscribeInternal()
    {
        foreach (var part in strings)
            part.Unsubscribe(this);
    }
}
