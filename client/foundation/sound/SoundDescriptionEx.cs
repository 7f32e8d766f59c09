namespace Corvane;

public static class SoundDescriptionEx
{
    /// <summary>Plays a sound once. None is silence.</summary>
    public static void PlayOnce(this SoundData? sound)
    {
        if (sound != null && sound.asset.guid != "")
            Play(sound).Forget();
    }

    /// <summary>The sound of paying with that.</summary>
    public static void PlaySpendResources(this IEnumerable<ItemStack> stacks)
    {
        ItemStack[] spent = [.. stacks.Where(stack => stack.exists)];
        if (spent.Any(stack => stack.IsCurrency(CurrencyType.Cash)))
            SoundConfig.buySpeedup.PlayOnce();
        else if (spent.Any(stack => stack.IsCurrency(CurrencyType.Money)))
            SoundConfig.dropMoney.PlayOnce();
    }

    static async Task Play(SoundData sound)
    {
        var clip = App.Assets.Find<SoundClip>(sound.asset.guid) ?? await App.Assets.LoadAsync<SoundClip>(sound.asset.guid);
        App.Sound.Play(clip, new() { Group = SoundMixers.Sounds, Volume = Between(sound.minVolume, sound.maxVolume), Pitch = Between(sound.minPitch, sound.maxPitch) });
    }

    static float Between(float from, float to) => from + (to - from) * Random.Shared.NextSingle();
}
