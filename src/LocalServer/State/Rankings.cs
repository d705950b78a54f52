using System.Data;

namespace Pembra.Server;

/// <param name="Rank">From 0.</param>
/// <param name="Detail">What the board shows beside the points, such as the highest boss.</param>
public sealed record Standing(string Id, int Rank, long Points, long Detail)
{
    public int Place => Rank + 1;

    /// <summary>The best place that has had its prize, 0 for none. Only <see cref="Rankings.Find"/> tells it.</summary>
    public int PaidPlace { get; init; }

    /// <summary>Whether the prize that goes down to this place, or a better one, was paid. To 0 it goes all the way down.</summary>
    public bool WasPaid(int lastPlace) => PaidPlace > 0 && (lastPlace == 0 || PaidPlace <= lastPlace);
}

/// <summary>Boards of players or guilds by their points. Of two with the same points, the one who had them first stands higher.</summary>
public sealed class Rankings(Store store, ServerClock clock)
{
    public void Set(string board, string id, long points, long detail = 0) => store.Database.Run(
        """
        INSERT INTO scores VALUES (?1, ?2, ?3, ?4, ?5, 0)
        ON CONFLICT DO UPDATE SET points = ?3, detail = ?4, since = iif(points = ?3, since, ?5) WHERE points != ?3 OR detail != ?4
        """, board, id, points, detail, clock.Seconds);

    /// <summary>The detail only rises.</summary>
    public void Add(string board, string id, long points, long detail = 0)
    {
        var before = ScoreOf(board, id);
        Set(board, id, before.Points + points, Math.Max(before.Detail, detail));
    }

    /// <summary>Zeroes for one who isn't on the board. Cheaper than <see cref="Find"/>, which has to count.</summary>
    public (long Points, long Detail) ScoreOf(string board, string id) => store.Database
        .Rows("SELECT points, detail FROM scores WHERE board = ?1 AND id = ?2", row => (row.GetInt64(0), row.GetInt64(1)), board, id)
        .FirstOrDefault();

    public Standing? Find(string board, string id) => store.Database.Rows(
        """
        SELECT id, points, detail, paid,
            (SELECT count(*) FROM scores WHERE board = ?1 AND points > own.points)
            + (SELECT count(*) FROM scores WHERE board = ?1 AND points = own.points AND (since, id) < (own.since, own.id))
        FROM scores AS own WHERE board = ?1 AND id = ?2
        """, row => Read(row, row.GetInt32(4)) with { PaidPlace = row.GetInt32(3) }, board, id).FirstOrDefault();

    public List<Standing> Page(string board, int firstRank, int count)
    {
        int skipped = Math.Max(0, firstRank);
        int rank = skipped;
        return store.Database.Rows("SELECT id, points, detail FROM scores WHERE board = ?1 ORDER BY points DESC, since, id LIMIT ?2 OFFSET ?3",
            row => Read(row, rank++), board, count, skipped);
    }

    public int Count(string board) => (int)(long)store.Database.Value("SELECT count(*) FROM scores WHERE board = ?1", board)!;

    public void SetPaid(string board, string id, int place) => store.Database.Run(
        "UPDATE scores SET paid = ?3 WHERE board = ?1 AND id = ?2 AND (paid = 0 OR paid > ?3)", board, id, place);

    public void Clear(string board) => store.Database.Run("DELETE FROM scores WHERE board = ?1", board);

    /// <summary>Adds what one has scored, on every board, to what another has.</summary>
    public void Pass(string id, string heirId)
    {
        foreach (string board in store.Database.Texts("SELECT board FROM scores WHERE id = ?1", id))
        {
            var (points, detail) = ScoreOf(board, id);
            Add(board, heirId, points, detail);
        }
    }

    /// <summary>Takes a player or a guild that is no more off every board. Who was paid and moves up gets no second prize for that.</summary>
    public void Forget(string id)
    {
        store.Database.Run(
            """
            UPDATE scores SET paid = scores.paid - 1 FROM scores AS gone
            WHERE gone.id = ?1 AND scores.board = gone.board AND scores.paid > 1
                AND (-scores.points, scores.since, scores.id) > (-gone.points, gone.since, gone.id)
            """, id);
        store.Database.Run("DELETE FROM scores WHERE id = ?1", id);
    }

    static Standing Read(IDataRecord row, int rank) => new(row.GetString(0), rank, row.GetInt64(1), row.GetInt64(2));
}
