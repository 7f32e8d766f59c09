using static Corvane.SoundConfig.Mixer;

namespace Corvane;

/// <summary>Plays sounds: <c>SoundConfig.C.levelup.PlayOnceInUI()</c>. Null plays nothing.</summary>
/// <remarks>
/// Each part of the game has its own volume, and its own short forms of <see cref="PlaySound"/>, which explains the parameters. "Once" plays a sound to its
/// end, "While" repeats it as long as a condition is true, and "Entity" ends it with its object. The methods that end with "Sound" can do all of this.
/// Without an object, quick repetitions of a sound get quieter, and equal sounds that start together are played only once.
/// </remarks>
public static partial class SoundDescriptionEx
{
    extension(SoundData? sound)
    {
        // The world.
        public void PlayOnceInDefault(bool isSingle = false) => sound.PlayDefaultSound(isSingle);
        public void PlayWhileInDefault(Func<bool> playCondition, bool isSingle = false) => sound.PlayDefaultSound(isSingle, playCondition: playCondition);
        public void PlayEntityInDefault(SceneObject go, bool isSingle = false, bool is3D = false, Func<bool>? playCondition = null) =>
            sound.PlayDefaultSound(isSingle, go, is3D, playCondition);
        public void PlayDefaultSound(bool isSingle = false, SceneObject? go = null, bool is3D = false, Func<bool>? playCondition = null) =>
            sound.PlaySound(MixerType.Default, isSingle, go, is3D, playCondition).Forget();

        // Screens and buttons.
        public void PlayOnceInUI(bool isSingle = false) => sound.PlayUISound(isSingle);
        public void PlayWhileInUI(Func<bool> playCondition, bool isSingle = false) => sound.PlayUISound(isSingle, playCondition: playCondition);
        public void PlayUISound(bool isSingle = false, SceneObject? go = null, bool is3D = false, Func<bool>? playCondition = null) =>
            sound.PlaySound(MixerType.UI, isSingle, go, is3D, playCondition).Forget();

        // Mini-games, which also have their own music.
        public void PlayOnceInMiniGame(bool isSingle = false) => sound.PlayMiniGameSound(isSingle);
        public void PlayWhileInMiniGame(Func<bool> playCondition, bool isSingle = false, bool isMusic = false) =>
            sound.PlayMiniGameSound(isSingle, playCondition: playCondition, isMusic: isMusic);
        public void PlayMiniGameSound(
            bool isSingle = false, SceneObject? go = null, bool is3D = false, Func<bool>? playCondition = null, bool isMusic = false) =>
            sound.PlaySound(MixerType.MiniGame, isSingle, go, is3D, playCondition, isMusic).Forget();

        // Special moments. If the sound isn't repeated, the music is silent until it has ended.
        public void PlayOnceInSpecial(bool isSingle = false) => sound.PlaySpecialSound(isSingle);
        public void PlaySpecialSound(bool isSingle = false, SceneObject? go = null, bool is3D = false, Func<bool>? playCondition = null)
        {
            if (playCondition == null)
                MuteMusicDuring(sound).Forget();
            sound.PlaySound(MixerType.Special, isSingle, go, is3D, playCondition).Forget();
        }
    }

    public static void PlaySpendResources(this ItemStack stack) => PlaySpendResources([stack]);

    /// <summary>Plays one sound for everything that the player spends: that of diamonds, otherwise of coins, otherwise of materials.</summary>
    public static void PlaySpendResources(this IEnumerable<ItemStack> stacks)
    {
        // A price of 0 makes no sound.
        ItemStack[] spent = [.. stacks.Where(stack => stack.exists)];
        if (spent.Any(stack => stack.IsCurrency(CurrencyType.Cash)))
            SoundConfig.C.spendCash.PlayOnceInUI();
        else if (spent.Any(stack => stack.IsCurrency(CurrencyType.Money)))
            SoundConfig.C.spendMoney.PlayOnceInUI();
        else if (spent.Any(stack => stack.item is { category: ItemData.Category.Materials }))
            SoundConfig.C.spendMaterial.PlayOnceInUI();
    }
}
