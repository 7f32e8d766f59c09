namespace Corvane;

/// <summary>A configuration item that exists once in a configuration set.</summary>
public abstract class GameItemSingleton<T> : GameItem, ISingletonConfig where T : GameItemSingleton<T>
{
    static T? s_instance;

    /// <summary>The item as the current player's experiments make it, asked afresh at each call.</summary>
    /// <remarks>None until a configuration set is loaded; every complete set has one.</remarks>
    public static T Instance => s_instance.ToVariant()!;

    /// <summary>The item itself, whatever the player's experiments.</summary>
    public static T? Owner => s_instance;

    public override void Init()
    {
        base.Init();
        if (VariantExtender.IsVariant(this)) return;
        if (s_instance is not null && !ReferenceEquals(s_instance, this))
            Logger.Current.LogError("CRITICAL ERROR: Multiple instances of singleton config: " + name);
        s_instance = (T)this;
    }

    public virtual void ClearInstance() => s_instance = null;
}
