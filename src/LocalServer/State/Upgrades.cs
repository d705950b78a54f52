namespace Pembra.Server;

/// <summary>
/// The way from an empty file to today's saved game. A file remembers how many steps it has taken, so a step never changes once it is out:
/// add one at the end. A new kind of document, property or index needs none; a property that is renamed or dropped does. So does a column
/// of the tables that <see cref="RotaConfig"/> lists: saved games hold the rotas of earlier releases.
/// </summary>
public static class Upgrades
{
    public static readonly string[] Steps =
    [
        """
        CREATE TABLE documents (kind TEXT NOT NULL, id TEXT NOT NULL, json TEXT NOT NULL, PRIMARY KEY (kind, id));
        CREATE TABLE counters (name TEXT PRIMARY KEY, value INTEGER NOT NULL);
        CREATE TABLE answers (id INTEGER PRIMARY KEY, owner TEXT NOT NULL, call TEXT NOT NULL, body BLOB NOT NULL, UNIQUE (owner, call));
        """,
        """
        UPDATE documents SET kind = lower(kind);
        UPDATE documents SET json = json_set(json, '$.IsSimulated', json('false')) WHERE kind = 'account';
        CREATE TABLE scores (
            board TEXT NOT NULL, id TEXT NOT NULL, points INTEGER NOT NULL, detail INTEGER NOT NULL, since INTEGER NOT NULL,
            PRIMARY KEY (board, id)) WITHOUT ROWID;
        CREATE INDEX ranks ON scores (board, points DESC, since, id, detail);
        CREATE TABLE names (ending TEXT NOT NULL, id TEXT NOT NULL, PRIMARY KEY (ending, id)) WITHOUT ROWID;
        """,
        Drop("account", "PushTokenDigest"),

        // Episode 38 now gives Pudding, whom a side story asks for. Those who had passed it get him by mail.
        """
        UPDATE documents SET json = json_patch(json, json_object('LastMailId', due.mail, 'Mail', json_object(CAST(due.mail AS TEXT),
            json_object('id', due.mail, 'reward', 'monster_89[1]', 'p', 'mail_pudding', 'r', 5, 't', json ->> 'LastLogin'))))
        FROM (SELECT id AS player, ifnull(json ->> 'LastMailId', 0) + 1 AS mail FROM documents WHERE kind = 'account'
            AND json ->> 'LastEpisode' >= 38 AND json -> '$.Album."89"' IS NULL AND json ->> 'IsSimulated' IS NOT 1) AS due
        WHERE kind = 'account' AND id = due.player;
        """,

        // The market now remembers what buyers paid, not what the tax left of it.
        """
        UPDATE documents SET json = json_set(json_remove(json, '$.Proceeds'), '$.Prices',
            (SELECT json_group_array(CAST(value / 0.9 AS INTEGER)) FROM json_each(documents.json, '$.Proceeds')))
        WHERE kind = 'stall';
        """,
        Drop("account", "Abilities"),

        // Each date now comes once to a player, and an appointment knows when it was made.
        """
        INSERT INTO documents SELECT 'time', 'latest', json_object('Seconds', max(max(json ->> 'LastLogin', ifnull(json ->> 'LastCall', 0))))
            FROM documents WHERE kind = 'account' GROUP BY kind;
        UPDATE documents SET json = json_set(json, '$.GiftDays', json_array(date(json ->> 'LastLogin', 'unixepoch', '+8 hours')))
            WHERE kind = 'account' AND json ->> 'LoginDays' > 0;
        UPDATE documents SET json = json_set(json_remove(json, '$.EnergyReturnedAt'), '$.EnergyReturnedOn',
            date(json ->> 'EnergyReturnedAt', 'unixepoch', json ->> 'UtcOffsetMinutes' || ' minutes'))
            WHERE kind = 'account' AND json -> '$.EnergyReturnedAt' IS NOT NULL;
        UPDATE documents SET json = json_set(json, '$.Since',
            min(json ->> 'Due', (SELECT json ->> 'Seconds' FROM documents WHERE kind = 'time')))
            WHERE kind = 'appointment' AND json ->> 'Job' NOT IN ('event.close', 'world boss.pay', 'world boss.clear');
        """,
        Drop("raid", "FormerBoss"),

        // A score now knows the place that was paid for it.
        """
        ALTER TABLE scores ADD COLUMN paid INTEGER NOT NULL DEFAULT 0;
        UPDATE scores SET paid = 1 WHERE (board, id) IN (
            SELECT 'event ' || (player.json ->> '$.EventVisit.EventId') || ' ' || bucket.value, player.id
            FROM documents AS player, json_each(player.json, '$.EventVisit.Claimed') AS claimed, json_each('["Half1", "Half2", "All"]') AS bucket
            WHERE player.kind = 'account' AND bucket.key = claimed.value);
        UPDATE scores SET paid = 1 WHERE board IN (
            SELECT 'world boss ' || boss.id || board.value FROM documents AS boss, json_each('["", " guilds"]') AS board
            WHERE boss.kind = 'world boss' AND boss.json ->> 'AreRanksPaid');
        """,
        Drop("account", "EventVisit.Claimed"),
        Drop("world boss", "AreRanksPaid"),
        "ALTER TABLE answers ADD COLUMN method TEXT NOT NULL DEFAULT ''; CREATE INDEX answersByMethod ON answers (owner, method);",

        // Newcomers now have their two Second Winds at hand. Those whose first letter still holds them get them out of it.
        """
        UPDATE documents
        SET json = json_set(json_remove(json, '$.Mail."1"'), '$.Items."4"', ifnull(json ->> '$.Items."4"', 0) + 2)
        WHERE kind = 'account' AND json ->> '$.Mail."1".p' = 'mail_welcome_burdock';
        """,

        // The latest day that a product's purchases used up has joined the earlier ones.
        """
        UPDATE documents SET json = json_set(json, '$.LastPurchases', (
            SELECT json_group_object(key, json_set(json_remove(value, '$.Day', '$.EarlierDays'), '$.Days',
                json_insert(ifnull(value -> '$.EarlierDays', '[]'), '$[#]', value ->> 'Day')))
            FROM json_each(documents.json, '$.LastPurchases')))
        WHERE kind = 'account' AND json -> '$.LastPurchases' IS NOT NULL;
        """,

        // Several towers and guild raids are now remembered side by side, and not only the last.
        """
        UPDATE documents SET json = json_set(json, '$.Climbs', json_array(json -> '$.Climb'))
            WHERE kind = 'account' AND json ->> '$.Climb.EventId' > '';
        UPDATE documents SET json = json_remove(json, '$.Climb') WHERE kind = 'account';
        UPDATE documents SET json = json_set(json, '$.RaidPrizes', json_object(json ->> '$.RaidPrizes.EventId', json -> '$.RaidPrizes.Levels'))
            WHERE kind = 'membership' AND json ->> '$.RaidPrizes.EventId' > '';
        UPDATE documents SET json = json_remove(json, '$.RaidPrizes') WHERE kind = 'membership' AND json ->> '$.RaidPrizes.EventId' = '';
        """,
        Drop("account", "Battle.IsRepeat"),

        // Requests to merge now go with the leader who made them; of the open ones nobody knows who that was.
        Drop("guild", "Suitors"),

        // Profiles now hold the name as searches compare it, so all are made anew at the start. Only real players' names are filed by endings.
        """
        DELETE FROM documents WHERE kind = 'appointment' AND id = 'people.grow ';
        DELETE FROM names WHERE id IN (SELECT id FROM documents WHERE kind = 'profile' AND json ->> 'IsSimulated');
        """,
    ];

    /// <summary>A step for a property that got another name; one inside another is written "Battle.Stage".</summary>
    public static string Rename(string kind, string from, string to) => $"""
        UPDATE documents SET json = json_remove(json_set(json, '$.{to}', json -> '$.{from}'), '$.{from}')
        WHERE kind = '{kind}' AND json -> '$.{from}' IS NOT NULL;
        """;

    /// <summary>A step for a property that is no longer needed.</summary>
    public static string Drop(string kind, string property) =>
        $"UPDATE documents SET json = json_remove(json, '$.{property}') WHERE kind = '{kind}';";
}
