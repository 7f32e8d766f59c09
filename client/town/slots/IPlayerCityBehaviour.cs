namespace Corvane.Town;

/// <summary>What the town is made of: its districts and their lots.</summary>
public interface IPlayerCityBehaviour;
