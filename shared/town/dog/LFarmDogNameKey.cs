/*
 * Inserts the dog's name into a localized text whenever ToString runs, so a new name appears
 * without creating the key again.
 */
using Corvane.Modules;

namespace Corvane;

/// <summary>A text in which "[dog]" is replaced with the dog's name.</summary>
public sealed class LFarmDogNameKey : Lkey
{
    readonly Lkey<LFarmDogNameFormatter> _template = new();

    public LFarmDogNameKey()
    {
    }

    public LFarmDogNameKey(string? key, string? placeholder) : base(key, placeholder)
    {
    }

    public static implicit operator LFarmDogNameKey(string placeholder) => new(null, placeholder);

    public static LFarmDogNameKey FromILkey(ILkey other) => new(other.key, other.debugValue);

    public override string ToString()
    {
        // The template starts without a key, so it must take over this one before the lookup
        // below.
        if (_template.key != key)
            _template.key = key;
        return _template[new()].ToString();
    }

    public readonly struct LFarmDogNameFormatter
    {
        /// <summary>
        /// Until the player names the dog, this gives the default name from FarmDogData.
        /// </summary>
        public string dog => FarmDog.InstanceReadonly.DogName;
    }
}
