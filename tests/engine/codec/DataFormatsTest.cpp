/*
 * Checks that JSON and XML are read and written without loss and that bad text is refused: JSON
 * gives no value, XML throws. In both, a missing member can be asked for deeper ones, so callers
 * needn't test each step.
 */
#include <gtest/gtest.h>

#include "engine/codec/JsonValue.h"
#include "engine/codec/XmlDocument.h"

TEST(JsonValueTest, TextsComeBackAsTheyWere)
{
    // The whole numbers are the limits of int64_t and uint64_t, which a double could not hold
    // exactly. The members z, a, m are not sorted.
    for (const char* text : { R"({"z":1,"a":[true,null,-9223372036854775808,18446744073709551615],"m":{"k":"v"}})",
             R"(["\"\\\n\u0001",0.1,{},[],"한글😀"])", R"("")", "7" }) {
        const std::optional<JsonValue> value = JsonValue::Parse(text);
        ASSERT_TRUE(value) << text;
        EXPECT_EQ(value->Write(), text);
    }
}

TEST(JsonValueTest, BadTextGivesNoValue)
{
    // A million open brackets must be refused like other bad text, without using up the stack.
    const std::string deep(1'000'000, '[');
    for (const std::string& text : { std::string(), std::string("{"), std::string("{} x"), std::string("{'a':1}"),
             std::string("[1,]"), std::string("\"\xFF\""), deep })
        EXPECT_FALSE(JsonValue::Parse(text)) << text.substr(0, 10);
}

TEST(JsonValueTest, ReadsMembers)
{
    const JsonValue value = *JsonValue::Parse(R"( {"size": 3000000000, "tag": "3", "on": true, "none": null,
        "data": "{\"type\":\"wifi\"}"} )");
    EXPECT_EQ(value.Count(), 5u);
    EXPECT_EQ(value["size"].Number<int64_t>(), 3'000'000'000);
    // Three billion is above 2147483647, so there is no value instead of a cut one.
    EXPECT_EQ(value["size"].Number<int32_t>(), std::nullopt);
    EXPECT_EQ(value["tag"].Number<int>(), 3);
    EXPECT_EQ(value["on"].Text(), "true");
    EXPECT_TRUE(value["none"].IsNull());
    EXPECT_TRUE(value["missing"]["deeper"].IsNull());
    // The member is a text that holds JSON, so it has to be parsed a second time.
    EXPECT_EQ(value["data"].AsObject(), nullptr);
    EXPECT_EQ(JsonValue::Parse(value["data"].Text()).value()["type"].Text(), "wifi");
}

TEST(JsonValueTest, WritesMembersInTheirOrder)
{
    JsonValue record;
    record.Set("name", "broken \xFF byte");
    record.Set("size", 12u);
    record.Set("full", false);
    // The member keeps its first place while its value is replaced. The byte that is no UTF-8 is
    // written as U+FFFD, so the output stays valid.
    record.Set("name", "café \xC3");
    EXPECT_EQ(record.Write(), "{\"name\":\"café \uFFFD\",\"size\":12,\"full\":false}");
}

TEST(XmlDocumentTest, AttributesCanBeSet)
{
    const XmlDocument document(R"(<?xml version="1.0"?>
        <log><!-- where --><appender name="day" type="Rolling"><file value="a &amp; b"/></appender><other/></log>)");
    ASSERT_EQ(document.Root().Children().size(), 2u);
    // The element is a handle into the document: what is set through it is found again from the
    // root, although the document itself is const.
    XmlElement file = document.Root().Children()[0].Child("file");
    EXPECT_EQ(file.Attribute("value"), "a & b");
    file.SetAttribute("value", "2024-03-05.txt");
    EXPECT_EQ(document.Root().Child("appender").Child("file").Attribute("value"), "2024-03-05.txt");
    EXPECT_EQ(file.Attribute("size"), std::nullopt);
    EXPECT_FALSE(document.Root().Child("missing").Child("deeper"));

    for (const char* text : { "", "<a>", "<a></b>", "words" })
        EXPECT_THROW(XmlDocument { text }, std::runtime_error) << text;
}
