namespace Corvane;

/// <summary>The only record of its class in the configuration. It consists of numbered components.</summary>
/// <typeparam name="T1">The class of the record.</typeparam>
/// <typeparam name="T2">The class of its components.</typeparam>
public abstract class GameItemSingletonContainer<T1, T2> : GameItemContainer<T2>, ISingletonConfig
    where T1 : GameItemSingletonContainer<T1, T2> where T2 : GameItemComponent
{
    static readonly SingletonSlot<T1> Slot = new();

    /// <inheritdoc cref="GameItemSingleton{T}.Instance"/>
    public static T1 Instance => Slot.Item.ToVariant()!;

    /// <inheritdoc cref="GameItemSingleton{T}.Owner"/>
    public static T1? Owner => Slot.Item;

    public override void Init()
    {
        base.Init();
        Slot.Register((T1)this);
    }

    public virtual void ClearInstance() => Slot.Item = null;
}
