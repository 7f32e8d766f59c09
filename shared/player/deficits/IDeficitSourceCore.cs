namespace Corvane;

/// <summary>Marks modules that implement <see cref="IDeficitSource"/>, so that the start-up scan finds them.</summary>
public interface IDeficitSourceCore;
