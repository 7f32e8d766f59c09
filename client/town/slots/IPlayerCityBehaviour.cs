namespace Corvane.Town;

/// <summary>A marker interface for the districts and lots of the town.</summary>
public interface IPlayerCityBehaviour;
