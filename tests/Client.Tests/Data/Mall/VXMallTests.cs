/*
 * Checks how the mall's XML file becomes items and catalog pages, which values are tolerated and
 * which are errors. Each test writes Configs/malldata.xml into a resource folder before it loads
 * the mall, since creating a mall reads nothing.
 */
using Client.Data.Mall;
using Client.Tests.Core;

namespace Client.Tests.Data.Mall;

public sealed class VXMallTests : IDisposable
{
    private readonly ResourceFolder _resources = new();
    private readonly VXMall _mall = VXMall.Create();

    public void Dispose() => _resources.Dispose();

    [Fact]
    public void ItemsAndPagesAreReadFromTheFile()
    {
        _resources.Write("Configs/malldata.xml", """
            <?xml version="1.0" encoding="utf-8"?>
            <mall>
              <other><item id="99"/></other>
              <mall_tree>
                <page name="热卖"><entry id="5" showmodel=" TRUE "/><entry id="8"/></page>
                <page name="empty"/>
              </mall_tree>
              <item_list>
                <item id="5">
                  <name value="剑"/><templ_id value="70"/><count value=""/><is_hot value="true"/>
                  <restrict_prof value="0x1F"/><need_input_num value="True"/><colour value="red"/>
                  <payments><payment type="2" price=" 300 "/><payment type="9" price="9"/></payments>
                </item>
                <item id="5"><templ_id value="71"/></item>
                <item id="6"><templ_id value="70"/><name/></item>
              </item_list>
            </mall>
            """);
        Assert.True(_mall.Init());
        VXMallItem sword = _mall.GetItem(5)!;
        // Of two items with id 5 the first is kept, so the template is 70 and not 71. An empty
        // count gives 0 and an absent is_new gives false.
        Assert.Equal(("剑", 70, 0, true, false), (sword.Name, sword.TemplID, sword.Count, sword.IsHot, sword.IsNew));
        // 0x1F is read as hexadecimal, 31, and only the first payment counts.
        Assert.Equal((31u, 0u, 1, 2, 300), (sword.RestrictProf, sword.RestrictGender, sword.BuyType, sword.PaymentType, sword.CurrentPrice));
        // Items 5 and 6 share template 70; the first in the file is found.
        Assert.Same(sword, _mall.FindItemByTid(70));
        Assert.Null(_mall.GetItem(6)!.Name);
        // Item 99 stands outside item_list and is therefore ignored.
        Assert.Null(_mall.GetItem(99));

        Assert.Equal(["热卖", "empty"], _mall.GetCatalogList().Select(page => page.Name));
        // The pages come before the items in the file, yet entry 5 gets its template. Entry 8
        // refers to no item and gets 0.
        Assert.Equal([(5, true, 70), (8, false, 0)], _mall.GetCatalogList()[0].ItemList.Select(entry => (entry.ID, entry.ShowModel, entry.ItemTID)));

        _mall.LoadMallData(); // scripts that load twice get the pages twice
        // Loading appends the pages without clearing the list: two and two make four.
        Assert.Equal(4, _mall.GetCatalogList().Count);
    }

    /// <summary>
    /// A field that is present must have a readable value: the attribute may not be absent, and a
    /// mask needs its 0x prefix, so a plain 1 is refused.
    /// </summary>
    [Theory]
    [InlineData("<count/>")]
    [InlineData("<payments/>")]
    [InlineData("<restrict_prof value='1'/>")]
    [InlineData("<is_new value='yes'/>")]
    [InlineData("<templ_id value='7a'/>")]
    public void MalformedValueIsAnErrorAndKeepsWhatCameBefore(string field)
    {
        _resources.Write("Configs/malldata.xml", $"<mall><item_list><item id='1'/><item id='2'>{field}</item></item_list></mall>");
        Assert.Throws<FormatException>(() => _mall.LoadMallData());
        Assert.NotNull(_mall.GetItem(1));
        // An item is stored only once it has been read whole, so the faulty one is absent while
        // the one before it stays.
        Assert.Null(_mall.GetItem(2));
    }
}
