namespace Quillon;

/// <summary>What the law of each country asks of a game that collects data, as the legal files write it.</summary>
public sealed record CountryRegulationIndexAPI(CountryRegulationIndexAPI.Country[]? countries)
{
    public const int NoOverAge = -1;

    /// <summary>The rules for a country, whatever the case of its two letters; the strictest ones for an unknown country.</summary>
    public Country Find(string? code) => Array.Find(countries ?? [], country => country.id.Equals(code, StringComparison.OrdinalIgnoreCase)) ?? Country.Default;

    /// <param name="id">The country in two letters.</param>
    /// <param name="age">From this age on players decide for themselves.</param>
    /// <param name="type">The kind of law; an unknown kind asks nothing.</param>
    /// <param name="overAge">From this age on players count as grown up; -1 where that is the same age.</param>
    public sealed record Country(string id = "", int age = 0, string type = "", int overAge = NoOverAge)
    {
        public const string TypeConsent = "consent";
        public const string TypeCcpa = "ccpa";
        public const string TypeCoppa = "coppa";

        public static Country Default { get; } = new("default", 13, TypeCoppa);

        /// <summary>Whether players are asked for their age and for consent.</summary>
        public bool RequiresConsent => type is TypeConsent or TypeCcpa or TypeCoppa;

        public bool Is(string kind) => type.Equals(kind, StringComparison.OrdinalIgnoreCase);
    }
}
