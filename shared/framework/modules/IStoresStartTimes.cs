namespace Corvane;

/// <summary>A module with stored start times, which must be corrected if the clock was ahead when they were stored.</summary>
public interface IStoresStartTimes
{
    /// <summary>Finishes everything that began while the clock was ahead. Called after the clock was corrected.</summary>
    /// <param name="correct">
    /// Returns a time in the distant past for a start time that has to be corrected, and every other time unchanged.
    /// </param>
    void CorrectStartTimes(Func<Timestamp, Timestamp> correct);
}
