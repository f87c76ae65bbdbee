namespace Kav.Data;

/// <summary>The letters that the offline server sends.</summary>
public sealed class MailboxTable() : Table<int, MailboxTableData>("id");

/// <summary>One letter.</summary>
public sealed class MailboxTableData
{
    public int id;
    public string title = "";
    public string sender = "";
    public string contents = "";
    public int receiver_type;
    public int send_type;
    public string send_date = "";
    public string item_expire_date = "";
}

/// <summary>What the letters hold.</summary>
public sealed class MailboxItemTable() : Table<int, MailboxItemTableData>("id");

/// <summary>One gift in a letter.</summary>
public sealed class MailboxItemTableData
{
    public int id;
    public int mail_id;
    public int reward_type;
    public int reward_id;
    public int reward_qty;
}

/// <summary>What the columns <c>receiver_type</c> and <c>send_type</c> of a letter hold.</summary>
public static class MailCode
{
    public const int ToEveryone = 1;
    public const int ToVeterans = 2;
    public const int SentByDate = 1;
}
