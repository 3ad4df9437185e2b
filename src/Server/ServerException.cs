using Microsoft.Data.Sqlite;
using Shared.Protocol;

namespace Server;

/// <summary>Why a server could not start: for the player as a <see cref="Report"/>, for the log in technical words.</summary>
public sealed class ServerException : Exception
{
    const int LeastRoom = 256 << 10;

    internal ServerException(ServerNews news, string message, Exception? inner = null) : base(message, inner) => Report = new(news);

    public ServerReport Report { get; }

    /// <summary>What keeps a file in this folder from being written; null when the exception tells of something else.</summary>
    internal static ServerNews? FindStorageFault(Exception exception, string folder) => exception switch
    {
        SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_FULL } => ServerNews.DiskFull,
        SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_BUSY } => ServerNews.Busy,
        SqliteException
        {
            SqliteErrorCode: SQLitePCL.raw.SQLITE_READONLY or SQLitePCL.raw.SQLITE_IOERR or SQLitePCL.raw.SQLITE_CANTOPEN
        }
            or IOException or UnauthorizedAccessException => HasRoom(folder) ? ServerNews.CannotWrite : ServerNews.DiskFull,
        _ => null,
    };

    static bool HasRoom(string folder)
    {
        try
        {
            return new DriveInfo(Path.GetFullPath(folder)).AvailableFreeSpace >= LeastRoom;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return true;
        }
    }
}
