namespace Corvane;

/// <summary>The only record of its class in the configuration.</summary>
public abstract class GameItemSingleton<T> : GameItem, ISingletonConfig where T : GameItemSingleton<T>
{
    static readonly SingletonSlot<T> Slot = new();

    /// <summary>The only record of this class, with the changes of the current player's experiments. Looked up at each call.</summary>
    /// <remarks>Null until a configuration is loaded.</remarks>
    public static T Instance => Slot.Item.ToVariant()!;

    /// <summary>The only record of this class, without the changes of experiments.</summary>
    public static T? Owner => Slot.Item;

    public override void Init()
    {
        base.Init();
        Slot.Register((T)this);
    }

    public virtual void ClearInstance() => Slot.Item = null;
}
