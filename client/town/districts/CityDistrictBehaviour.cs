using Corvane.Modules;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A part of the town that opens as a whole.</summary>
public sealed class CityDistrictBehaviour(CityDistrictData data) : EntityBehaviour, IPlayerCityBehaviour
{
    public CityDistrictData Data => data;

    /// <summary>Its number, from 0 in the order in which districts open.</summary>
    public int Id { get; } = data.Id;

    public bool Unlocked => PlayerCity.InstanceReadonly.IsDistrictUnlocked(Id);
}
