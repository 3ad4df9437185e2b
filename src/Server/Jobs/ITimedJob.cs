namespace Server.Jobs;

/// <summary>
/// Something that happens to many players at a certain time, such as the end of a tournament. No timer runs: due jobs are run before the next call of any
/// client, each in a transaction of its own. A job reads its next time from its own tables, so what it has done is never due again.
/// </summary>
interface ITimedJob
{
    /// <summary>When it has something to do, in the past or the future; null for never. It is asked before every call: keep it to one small query.</summary>
    DateTime? NextDue(UnitOfWork work);

    /// <summary>Does all that is due at <see cref="UnitOfWork.Now"/>, which is the due time itself, however long ago that was.</summary>
    void Run(UnitOfWork work);
}
