/*
 * Combines a key with replaceable data, and requests the text for both at each ToString call.
 * While it has listeners, it also listens to the data if that is a text, so SetData has to move
 * this subscription from the old data to the new.
 */
using System.Numerics;

namespace Corvane;

/// <summary>A localized text with the data for its placeholders. If the data is another text, this text changes with it.</summary>
public sealed class LParamString<T>(Lkey<T> source, T data) : LMutString, ILStringListener
{
    T _data = data;

    public override ILkey keySource => source;

    public override string ToString() => ToString(markup: false, valueColor: default);

    public override string ToString(bool markup, Vector4 valueColor) => source.GetLocalizedString(_data, markup, valueColor);

    public void SetData(T data)
    {
        // UnsubscribeInternal uses _data, so it must run before the new data is stored. Otherwise,
        // the old text would keep notifying this one.
        if (subscribed)
            UnsubscribeInternal();
        _data = data;
        if (subscribed)
            SubscribeInternal();
        DispatchChanges();
    }

    public override void SetData<TOther>(TOther data)
    {
        // Data of another type is ignored, and so is null, because null never matches a type
        // pattern.
        if (data is T own)
            SetData(own);
    }

    public void LstringChange() => DispatchChanges();

    protected override void SubscribeInternal() => (_data as LString)?.Subscribe(this);

    protected override void UnsubscribeInternal() => (_data as LString)?.Unsubscribe(this);
}
