namespace Corvane;

/// <summary>Marks the modules that can tell which items the player lacks; the start-up scan lists them.</summary>
public interface IDeficitSourceCore;
