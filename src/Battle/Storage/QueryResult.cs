namespace Kalvo.Engine.ECS.Entities;

/// <summary>The list in which a query keeps its answer. It may be lent to several readers at once, and never lies in the pool.</summary>
sealed class QueryResult() : EntityList(32)
{
    int readers;
    int lentVersion;

    public bool IsLent => readers > 0;

    public QueryResult Lend()
    {
        if (readers++ == 0)
            lentVersion = Version;
        return this;
    }

    public void Release()
    {
        if (!IsLent)
            ThrowHelper.ThrowValueExistException();
        Contract.True(Version == lentVersion, "The answer of a query was changed by who borrowed it");
        readers--;
    }
}
