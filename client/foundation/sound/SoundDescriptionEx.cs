using static Corvane.SoundConfig.Mixer;

namespace Corvane;

/// <summary>Plays sounds: <c>SoundConfig.C.levelup.PlayOnceInUI()</c>. Null plays nothing.</summary>
/// <remarks>
/// Methods with "Once" in their names play the sound to its end. Those with "While" repeat it as long as a condition is true. Those with "Entity" stop it
/// when an object is destroyed. With <c>is3D</c>, it can be heard only near that object. With <c>isSingle</c>, nothing happens if it is already playing.
/// </remarks>
public static partial class SoundDescriptionEx
{
    public static void PlayOnceInUI(this SoundData? sound, bool isSingle = false) => PlayUISound(sound, isSingle);

    public static void PlayWhileInUI(this SoundData? sound, Func<bool> playCondition, bool isSingle = false) =>
        PlayUISound(sound, isSingle, playCondition: playCondition);

    public static void PlayUISound(this SoundData? sound, bool isSingle = false, SceneObject? go = null, bool is3D = false, Func<bool>? playCondition = null) =>
        PlaySound(sound, MixerType.UI, isSingle, go, is3D, playCondition).Forget();

    public static void PlayOnceInDefault(this SoundData? sound, bool isSingle = false) => PlayDefaultSound(sound, isSingle);

    public static void PlayWhileInDefault(this SoundData? sound, Func<bool> playCondition, bool isSingle = false) =>
        PlayDefaultSound(sound, isSingle, playCondition: playCondition);

    public static void PlayEntityInDefault(this SoundData? sound, SceneObject go, bool isSingle = false, bool is3D = false, Func<bool>? playCondition = null) =>
        PlayDefaultSound(sound, isSingle, go, is3D, playCondition);

    public static void PlayDefaultSound(
        this SoundData? sound, bool isSingle = false, SceneObject? go = null, bool is3D = false, Func<bool>? playCondition = null) =>
        PlaySound(sound, MixerType.Default, isSingle, go, is3D, playCondition).Forget();

    public static void PlayOnceInMiniGame(this SoundData? sound, bool isSingle = false) => PlayMiniGameSound(sound, isSingle);

    public static void PlayWhileInMiniGame(this SoundData? sound, Func<bool> playCondition, bool isSingle = false, bool isMusic = false) =>
        PlayMiniGameSound(sound, isSingle, playCondition: playCondition, isMusic: isMusic);

    public static void PlayMiniGameSound(
        this SoundData? sound, bool isSingle = false, SceneObject? go = null, bool is3D = false, Func<bool>? playCondition = null, bool isMusic = false) =>
        PlaySound(sound, MixerType.MiniGame, isSingle, go, is3D, playCondition, isMusic).Forget();

    public static void PlayOnceInSpecial(this SoundData? sound, bool isSingle = false) => PlaySpecialSound(sound, isSingle);

    /// <summary>Plays a sound of a special moment. If it isn't repeated, the music is silent until it has ended.</summary>
    public static void PlaySpecialSound(
        this SoundData? sound, bool isSingle = false, SceneObject? go = null, bool is3D = false, Func<bool>? playCondition = null)
    {
        if (playCondition == null)
            MuteMusicDuring(sound).Forget();
        PlaySound(sound, MixerType.Special, isSingle, go, is3D, playCondition).Forget();
    }

    /// <summary>Plays the sound for spending an item or currency.</summary>
    public static void PlaySpendResources(this ItemStack stack) => PlaySpendResources([stack]);

    /// <inheritdoc cref="PlaySpendResources(ItemStack)"/>
    public static void PlaySpendResources(this IEnumerable<ItemStack> stacks)
    {
        ItemStack[] spent = [.. stacks.Where(stack => stack.exists)];
        var sound = spent.Any(stack => stack.IsCurrency(CurrencyType.Cash)) ? SoundConfig.C.spendCash
            : spent.Any(stack => stack.IsCurrency(CurrencyType.Money)) ? SoundConfig.C.spendMoney
            : spent.Any(stack => stack.item is { category: ItemData.Category.Materials }) ? SoundConfig.C.spendMaterial
            : null;
        sound.PlayOnceInUI();
    }
}
