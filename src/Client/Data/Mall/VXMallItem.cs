namespace Client.Data.Mall;

/// <summary>Something that the shop sells.</summary>
[ForScripts]
public sealed class VXMallItem
{
    public int ID;
    public string? Name;

    /// <summary>What the buyer gets.</summary>
    public int TemplID;
    public int Count;

    public bool IsNew;
    public bool IsPromote;
    public bool IsHot;
    public bool IsTimeLimit;

    public int OriginalPrice;
    public int CurrentPrice;
    public int PaymentType;

    /// <summary>1 when the buyer types a number of pieces, else 0.</summary>
    public int BuyType;

    public int RestrictLevelMin;
    public int RestrictLevelMax;
    public int RestrictVIPLevel;

    /// <summary>A bit for each profession.</summary>
    public uint RestrictProf;

    /// <summary>A bit for each gender.</summary>
    public uint RestrictGender;

    public int SellBeginTime;
    public int SellEndTime;
    public int cmn_uselimit_to_buy;
}
