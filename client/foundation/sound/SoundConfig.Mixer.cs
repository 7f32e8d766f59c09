namespace Corvane;

public sealed partial class SoundConfig
{
    /// <summary>The volumes of all sounds. Each part of the game has its own <see cref="MixerWrapper"/>, so that all its sounds can fade together.</summary>
    public sealed class Mixer
    {
        /// <summary>The volumes of each part of the game. The values of <see cref="MixerType"/> are the indices.</summary>
        public readonly MixerWrapper[] mixers = Array.ConvertAll(Enum.GetValues<MixerType>(), type => new MixerWrapper(type));

        public enum MixerType
        {
            /// <summary>The sounds and the music of the world.</summary>
            Default = 0,
            UI = 1,

            /// <summary>The sounds and the music of the plane race.</summary>
            MiniGame = 2,

            /// <summary>The sounds of special moments, during which the music is silent.</summary>
            Special = 3,
        }

        public MixerWrapper GetMixer(MixerType type) => mixers[(int)type];

        public Task SetMusicVolumeForAllMixers(float volume) => Task.WhenAll(mixers.Select(mixer => mixer.SetMusicVolume(volume)));
        public Task SetSoundVolumeForAllMixers(float volume) => Task.WhenAll(mixers.Select(mixer => mixer.SetSoundVolume(volume)));
    }
}
