#pragma once
#include <map>
#include <string>

// Makes the game's database from the tables in content/tables and the texts in content/texts, and gives the bytes of
// its file. The settings replace values of game_globaldatatable: the addresses of the servers to play against.
//
// A table is a csv file with its name. The first line names the columns with their types: idx:int,price:real,code:text.
// Columns of texts need no type: idx,en,ko.
std::string WriteTables(const std::string& content, const std::map<std::string, std::string>& settings = {});
