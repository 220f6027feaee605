using System.Globalization;
using MorvellanServer;

namespace Morvellan.Tests;

/// <summary>
/// Buys whatever the shop's layout offers, on the shelves and in the popups that they open.
/// </summary>
public sealed class ShelfWalkTests : ScreenTest
{
    readonly TestAccount account;
    readonly CashshopV2 shop;
    readonly List<string> bought = [];
    int requests;
    Dictionary<string, long>? afterPurchase;

    public ShelfWalkTests()
    {
        account = new(game, TestAccount.Rich);
        shop = account.OpenLobby(ELobbyPage.Shop).lobbyShop;
        // Boxes open by themselves, so the gain of a purchase is read before any later request.
        account.Link.Requested += request =>
        {
            if (requests > 0)
                afterPurchase ??= Holdings();
            if (request.Contains("PurchaseItems") && !request.Contains("random_rune"))
                requests++;
        };
    }

    static ViewManager Views => ViewManager.Instance!;

    [Fact]
    public void Every_product_costs_and_gives_what_its_tile_shows()
    {
        foreach (string name in shop.All<ProductTile>().Select(tile => tile.Name).ToArray())
        {
            ProductTile OnShelf() => shop.All<ProductTile>().Single(tile => tile.Name == name);
            if (OnShelf() is CashshopProductButton { customPopup: "" })
            {
                Try(() => (CashshopProductButton)OnShelf());
                continue;
            }
            IEnumerable<CashshopProductButton> InPopup()
            {
                DoubleClick(OnShelf());
                return WaitFor<PopupBase>().All<CashshopProductButton>();
            }
            var products = InPopup().Select(tile => tile.Product.Regular).ToArray();
            CloseAll();
            foreach (var product in products.Where(it => !bought.Contains(it.Id)))
                Try(() => InPopup().Single(tile => tile.Product.Regular == product));
        }

        // A tile that is hidden or left out by mistake would escape the walk.
        var listed = Products.All.Keys.Where(id =>
            shop.Layout.Any(category => category.Find(id) != null)
        );
        Assert.Empty(listed.Append("morvellan_noads_3x5x").Except(bought));
    }

    static Goods? PriceOn(CashshopProductButton tile) =>
        tile.Price.All<Picture>().FirstOrDefault(it => it.Path.StartsWith("Goods/")) is { } goods
            ? new(
                goods.Path["Goods/".Length..],
                long.Parse(tile.Price.All<Label>().Last().Text, NumberStyles.Number)
            )
            : null;

    /// <summary>A cash product gives no goods; it only counts as bought.</summary>
    static IEnumerable<Goods> GainOn(CashshopProductButton tile)
    {
        var product = tile.Product;
        if (product.Kind == ProductKind.DailyRune)
        {
            int key = RuneDef.GetKey(tile.Title.Term["Rune/#".Length..^"_Name".Length]);
            return [new($"rune {key} {product.Level}", 1)];
        }
        if (product.Kind == ProductKind.DailySnack)
        {
            var snack = Enum.Parse<ESnack>(tile.Art.Find<Picture>()!.Path["Snack/".Length..]);
            return [new($"snack {(int)snack} {product.Level}", tile.Art.All<Picture>().Count())];
        }
        foreach (var goods in product.Content.Where(goods => goods.Amount > 1))
            Assert.Contains($"{goods.Amount}", tile.Title.Text);
        return product.IsForCash ? [] : product.Content;
    }

    void Try(Func<CashshopProductButton> reach)
    {
        var tile = reach();
        var (product, price, gain) = (tile.Product.Regular, PriceOn(tile), GainOn(tile).ToList());
        if (price is var (goods, amount))
        {
            account.Edit(it => it.Set(Goods.PathOf(goods)!, amount - 1));
            CloseAll();
            tile = reach();
            Assert.Empty(Buy(tile, price));
            Assert.Equal(0, requests);
            Assert.Contains(
                WaitFor<PopupNoticeNo>().All<Picture>(),
                it => it.Path == $"Goods/{goods}"
            );
            account.Edit(it => it.Grant(goods, 1));
            CloseAll();
            tile = reach();
            gain.Add(new(goods, -amount));
        }

        var changes = Buy(tile, price);
        // The daily box button takes all that are free, however many those are.
        if (product.Kind == ProductKind.DailyBox)
            Assert.Equal(gain.Select(it => it.Id), changes.Select(it => it.Id));
        else
            Assert.Equal(gain.OrderBy(it => it.Id), changes);
        Assert.True(requests == 1, $"{product.Id} was requested {requests} times");
        Assert.True(!product.IsForCash || ClientData.IsAlreadyPurchased(product.Id), product.Id);
        if (product.Kind == ProductKind.LevelPass)
            game.RunUntil(
                Playing.OnScreen<PopupLUP>().Any,
                step: () => Playing.OnScreen<NoticeBase>().FirstOrDefault()?.Hide()
            );
        CloseAll();
        bought.Add(product.Id);
    }

    /// <summary>
    /// Clicks every button twice. Returns what has changed in the account, by id.
    /// </summary>
    Goods[] Buy(CashshopProductButton tile, Goods? price)
    {
        var before = Holdings();
        (requests, afterPurchase) = (0, null);
        DoubleClick(tile);
        if (Playing.OnScreen<PurchaseQuery>().Any())
        {
            var question = WaitFor<PurchaseQuery>();
            AssertRepeats(question, tile);
            var button = question.Find<MorvellanButton>()!;
            if (price is var (goods, amount))
                Assert.Equal($"<sprite name={goods}> {amount}", button.Aux.Text);
            DoubleClick(button);
        }
        return
        [
            .. from held in afterPurchase ?? Holdings()
            where held.Value != before[held.Key]
            orderby held.Key
            select new Goods(held.Key, held.Value - before[held.Key]),
        ];
    }

    /// <summary>
    /// The question shows the same thing as its tile, and tells when no real money is taken.
    /// </summary>
    void AssertRepeats(PurchaseQuery question, CashshopProductButton tile)
    {
        string[] seen = SeenOn(question).Split(" | ");
        Assert.Contains(tile.Title.Text, seen);
        Assert.Empty(tile.Art.All<Picture>().Select(it => it.Path).Except(seen));
        Assert.Equal(tile.Product.IsForCash, Playing.Says("This is a simulation"));
        Assert.Equal(
            tile.Product.Content is [var box] && BoxTable.Shipped.ContainsKey(box.Id),
            seen.Contains("Chances for each box")
        );
        game.Click(question.newProduct!);
        Assert.Single(Playing.OnScreen<PurchaseQuery>());
    }

    void DoubleClick(Node button)
    {
        button.FindAbove<ScrollArea>()?.ScrollTo(button, viewport: .5f, point: .5f);
        game.DoubleClick(Headless.Middle(button));
        game.Run(.5f, frame: .1f);
    }

    void CloseAll() =>
        game.RunUntil(
            () =>
                Views is { IsPopupQueueEmpty: true, RemainCount: 0 }
                && !TopView.IsInteractionBlocked,
            step: () => Views.HideAllPopups()
        );

    Dictionary<string, long> Holdings()
    {
        Dictionary<string, long> held = [];
        void Read(Account it)
        {
            foreach (string goods in Goods.Ids.Where(id => !id.EndsWith("Pass")))
                held[goods] = it.Balance(goods);
            for (int grade = 0; grade < Kinds.Grades; grade++)
            {
                foreach (int key in Kinds.Runes.All)
                    held[$"rune {key} {grade}"] = it.Runes.Count(key, grade);
                foreach (int type in Kinds.Snacks.All)
                    held[$"snack {type} {grade}"] = it.Snacks.Count(
                        SnackHoldings.IdOf(type, grade)
                    );
            }
        }
        account.Server.Edit(FirebaseDatabase.userID, Read).GetAwaiter().GetResult();
        return held;
    }
}
